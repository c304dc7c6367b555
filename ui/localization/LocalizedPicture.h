#pragma once
#include <string>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

// Gives the picture beside it the sprite of its key and follows the player's language. The size stays.
template <class Picture>
class LocalizedPicture : public Component {
public:
    std::string spriteKey;  // Empty: the name of the sprite that is shown at first.

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void Enabled() override;
    void Disabled() override { language.reset(); }
    void ReloadSprite();

    Picture* picture = nullptr;
    Subscription language;
};

class Image;
class SpriteRenderer;
using LocalizationImage = LocalizedPicture<Image>;
using LocalizationSpriteRenderer = LocalizedPicture<SpriteRenderer>;

}  // namespace quillow
