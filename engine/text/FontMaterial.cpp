/*
 * Hands the members of layers and materials to Fields, each under its own name, in the order of
 * their declaration.
 */
#include "engine/text/FontMaterial.h"

#include "engine/data/Fields.h"

namespace quillow {

void LetterLayer::Describe(Fields& fields)
{
    fields("color", color);
    fields("grow", grow);
    fields("softness", softness);
    fields("offset", offset);
    fields("glow", glow);
}

void FontMaterial::Describe(Fields& fields)
{
    fields("name", name);
    fields("layers", layers);
}

}  // namespace quillow
