// Cuts what hangs below it to a shape: the picture on its own object, all pictures below that are marked as
// `MaskUse::Shape`, or, where there are none, the object's rectangle.
#pragma once
#include "engine/Component.h"

namespace quillow {

class Mask final : public Component {
public:
    void Describe(Fields& fields) override;

    bool showsPicture = true;  // Whether the picture on its own object is also seen.
};

}  // namespace quillow
