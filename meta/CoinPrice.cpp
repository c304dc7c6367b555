#include "meta/CoinPrice.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/Wallet.h"

namespace quillow {

static const Registered<CoinPrice> registered("CoinPrice");

static constexpr float paleAlpha = 0.45f;

void CoinPrice::Describe(Fields& fields)
{
    fields("text", text);
    fields("slab", slab);
}

void CoinPrice::Show(int coins) const
{
    text->text = std::to_string(coins);
    slab->color.a = Wallet::GetItemCount("coin") < coins ? paleAlpha : 1;
}

}  // namespace quillow
