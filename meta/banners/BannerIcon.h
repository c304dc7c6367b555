#pragma once
#include "engine/scene/Component.h"

namespace quillow {

// A feature's icon beside the bakery.
class IBannerIcon : public Component {
public:
    virtual bool IsShowTime() = 0;  // Asked whenever the icons are laid out. May start what the feature offers.
    virtual void RefreshUI() {}
};

}  // namespace quillow
