#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// The price on a button. Who can't pay it sees the button pale.
class CoinPrice : public Component {
public:
    void Show(int coins) const;
    void Describe(Fields& fields) override;

private:
    Label* text = nullptr;
    Image* slab = nullptr;
};

}  // namespace quillow
