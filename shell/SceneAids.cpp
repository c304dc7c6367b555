// Small components that scenes place beside others.
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

namespace quillow {
namespace {

// Holds its background picture only while it is shown.
class BackgroundLoader : public Component {
    void Describe(Fields& fields) override { fields("defaultBG", defaultBG); }
    void Enabled() override { Show(defaultBG); }
    void Disabled() override { Show(""); }
    void Show(const std::string& sprite) const
    {
        if (auto* image = GetNode().Find<Image>()) image->SetSprite(sprite);
    }

    std::string defaultBG;
};
const Registered<BackgroundLoader> backgroundLoader("BackgroundLoader");

// Takes its object out of the scene, so that it stays when the scene goes.
class DontDestroyMaker : public Component {
    void Started() override { GetNode().SetParent(Node::Root(), Keep::WorldPlace); }
};
const Registered<DontDestroyMaker> dontDestroyMaker("DontDestroyMaker");

}  // namespace
}  // namespace quillow
