/*
 * Swaps pairs of pictures and the rims of letters by the difficulty of the current level. It
 * decides anew at each switching on, so an object that is reused follows the level of that moment.
 */
#include <string>
#include <vector>

#include "engine/data/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Root.h"

namespace quillow {
namespace {

// Shows each of its pictures in the form for normal or for hard levels, whenever its object is switched on.
class HardLevelUIChanger : public Component {
    void Describe(Fields& fields) override
    {
        fields("componentCount", componentCount);
        fields("normalComponents", normalComponents);
        fields("hardComponents", hardComponents);
        fields("normalSprites", normalSprites);
        fields("hardSprites", hardSprites);
        fields("letters", letters);
    }
    void Enabled() override
    {
        // The loop below indexes both lists together, so they must be equally long. On a mismatch
        // everything stays as it was.
        if (componentCount != int(normalComponents.size()) || componentCount != int(hardComponents.size()))
            return LogError(
                "HardLevelUIChanger에 Serialized Components 갯수가 count에 반영되지 않았어요. "
                "Its lists differ in length from the count.");
        const DataRoot* data = Root::Data();
        // Without data or a current level the normal form is shown.
        const bool isHard = data && data->currentLevel && data->currentLevel->isHardLevel;
        for (size_t i = 0; i < normalComponents.size(); ++i) {
            normalComponents[i]->GetNode().SetActive(!isHard);
            hardComponents[i]->GetNode().SetActive(isHard);
            const std::vector<std::string>& sprites = isHard ? hardSprites : normalSprites;
            // The list of sprites may be shorter than that of the pictures: with two names for
            // three pictures, the third keeps its own.
            if (i < sprites.size()) (isHard ? hardComponents : normalComponents)[i]->SetSprite(sprites[i]);
        }
        for (Label* text : letters)
            text->material = isHard ? "HeadlineBlack-outline-red" : "HeadlineBlack-outline-purple";
    }

    // Must equal the length of both component lists, or `Enabled` does nothing but log.
    int componentCount = 0;
    std::vector<Image*> normalComponents, hardComponents;
    std::vector<std::string> normalSprites, hardSprites;
    std::vector<Label*> letters;  // On them. Their rims go with the picture.
};

const Registered<HardLevelUIChanger> registered("HardLevelUIChanger");

}  // namespace
}  // namespace quillow
