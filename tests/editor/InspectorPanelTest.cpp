#include "editor/inspector/MobileGUILayout.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/inspector/RoriduRodedezuzImpl.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "tests/engine/TouchFixture.h"

using namespace quillow;

namespace {

struct Settings {
    void Describe(Fields& fields)
    {
        fields("moves", moves);
        fields("author", author);
    }
    int moves = 30;
    std::string author = "Ann";
};

class TestPanel : public RoriduRodedezuzImpl<TestPanel, Settings> {
public:
    const char* Title() const override { return "Test"; }
    void OnInspectorGUI() override { draw ? draw() : DrawDefaultInspector(); }
    std::function<void()> draw;
};

struct PanelFixture : TouchFixture {
    PanelFixture()
    {
        TestPanel::Activate(settings);
        TestPanel::Instance().Open();
        GameLoop::Steps(30);
    }
    Node& Row(const std::string& label)
    {
        for (Label* text : TestPanel::Instance().GetNode().FindAllInChildren<Label>())
            if (text->text == label) return *text->GetNode().Parent();
        FAIL("no row " << label);
        return *canvas;
    }
    void Click(Node& node) { Tap(node.ToWorld(node.Rect()->Rect().Center()).XY()); }
    void Write(const std::string& label, const char* text)
    {
        Click(Row(label).FindInChildren<InputField>()->GetNode());
        Input::Type(text);
        GameLoop::Step();
    }
    Settings settings;
};

}  // namespace

TEST_CASE_FIXTURE(PanelFixture, "every described field is edited in its row")
{
    Write("moves", "42");
    CHECK(settings.moves == 42);
    Write("author", "Bo");
    CHECK(settings.author == "Bo");
}
