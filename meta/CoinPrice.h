#pragma once
#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// The price on a button. Who can't pay it sees the button pale.
class CoinPrice : public Component {
public:
    void Show(int coins);
    void Describe(Fields& fields) override;

private:
    void Enabled() override;
    void Disabled() override { changing.reset(); }
    void ShowIfPayable() const;

    int price = 0;
    Subscription changing;
    Label* text = nullptr;
    Image* slab = nullptr;
};

}  // namespace quillow
