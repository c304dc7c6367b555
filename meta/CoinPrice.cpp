/*
 * Shows a price and sets how pale its slab is, at each Show and whenever PlayerState tells of a
 * grant while the component is enabled.
 */
#include "meta/CoinPrice.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Item.h"
#include "meta/PlayerState.h"
#include "meta/Wallet.h"

namespace quillow {

static const Registered<CoinPrice> registered("CoinPrice");

static constexpr float paleAlpha = 0.45f;

void CoinPrice::Describe(Fields& fields)
{
    fields("text", text);
    fields("slab", slab);
}

void CoinPrice::Enabled()
{
    // The callback holds this, so Disabled drops the subscription.
    changing = PlayerState::onGranted.Subscribe([this] { ShowIfPayable(); });
}

void CoinPrice::Show(int coins)
{
    price = coins;
    text->text = std::to_string(coins);
    ShowIfPayable();
}

void CoinPrice::ShowIfPayable() const
{
    // Changes the look alone; taking a press is not refused here.
    slab->color.a = Wallet::Has(ITEMNAME::COIN, price) ? 1 : paleAlpha;
}

}  // namespace quillow
