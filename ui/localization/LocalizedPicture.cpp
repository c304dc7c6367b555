/*
 * Shows the sprite that belongs to a key in the current language, with one template body for both
 * kinds of picture. Created settles the key, Enabled loads the sprite and subscribes, and each
 * language change loads it again.
 */
#include "ui/localization/LocalizedPicture.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "ui/localization/LocalizationHelper.h"

namespace quillow {

template <class Picture>
void LocalizedPicture<Picture>::Describe(Fields& fields)
{
    fields.Beside<Picture>("Picture", GetNode());
    fields("spriteKey", spriteKey);
}

template <class Picture>
void LocalizedPicture<Picture>::Created()
{
    picture = FindIn<Picture>(&GetNode());
    if (spriteKey.empty() && picture->GetSprite()) spriteKey = picture->GetSprite()->name;
}

template <class Picture>
void LocalizedPicture<Picture>::Enabled()
{
    ReloadSprite();
    language = LocalizationHelper::Manager().AddListener([this](LanguageId, LanguageId) { ReloadSprite(); });
}

template <class Picture>
void LocalizedPicture<Picture>::ReloadSprite()
{
    // Without a sprite for the key the picture keeps the one it has.
    if (SpriteRef sprite = LocalizationHelper::GetSprite(spriteKey)) picture->SetSprite(std::move(sprite));
}

// These two lines also instantiate the template, whose bodies stand only in this file.
static const Registered<LocalizationImage> image("LocalizationImage");
static const Registered<LocalizationSpriteRenderer> spriteRenderer("LocalizationSpriteRenderer");

}  // namespace quillow
