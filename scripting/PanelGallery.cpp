/*
 * Draws a developer panel with a spread of editor elements over one sample object, and adds the
 * script command that photographs it. The command binds the panel to the sample, opens it, lets
 * frames pass, saves the picture and closes it again. Edits flow back into the sample, which lives
 * as long as the program, so a second picture starts from what the first one left.
 */
#include "scripting/PanelGallery.h"

#include "editor/inspector/MobileGUILayout.h"
#include "editor/inspector/RoriduRodedezuzImpl.h"
#include "scripting/Script.h"

namespace quillow {
namespace {

// One of each element, and what the default inspector makes of an object.
struct Sample {
    // Names four of the members for a visitor; the others reach the panel only through
    // OnInspectorGUI.
    void Describe(Fields& fields)
    {
        fields("author", author);
        fields("size", size);
        fields("tint", tint);
        fields("rates", rates);
    }

    std::string author = "Ann";
    Vector2 size{9, 9};
    Color tint{1, 0.5f, 0.25f};
    std::vector<int> rates{10, 10, 0};
    int moves = 30, kind = 1, level = 12;
    float delay = 0.4f, speed = 1.5f;
    Vector3 place{1, 2.5f, -3};
    bool isHard = true, isFinal = false, isUnfolded = true;
};

class PanelGallery : public RoriduRodedezuzImpl<PanelGallery, Sample> {
    const char* Title() const override { return "Gallery"; }
    void OnInspectorGUI() override
    {
        Sample& sample = *target;
        MobileGUILayout::LabelField("Fields");
        // An element gets the current value and hands back the one to keep, so storing the result
        // is what makes an edit last into the next frame.
        sample.moves = MobileGUILayout::IntField("Moves", sample.moves);
        sample.delay = MobileGUILayout::FloatField("Delay", sample.delay);
        sample.author = MobileGUILayout::TextField("Author", sample.author);
        sample.place = MobileGUILayout::Vector3Field("Place", sample.place);
        sample.kind = MobileGUILayout::Popup("Kind", sample.kind, {"Normal", "Item", "Blocker"});
        // 41 lies far outside the three options, which shows how a popup draws a value it has no
        // name for. The result is dropped, as there is nothing to edit.
        MobileGUILayout::Popup("Unlisted kind", 41, {"Normal", "Item", "Blocker"});
        sample.isHard = MobileGUILayout::Toggle("Hard", sample.isHard);
        sample.isFinal = MobileGUILayout::Toggle("Final", sample.isFinal);
        sample.level = MobileGUILayout::IntSlider("Level", sample.level, 1, 50);
        sample.speed = MobileGUILayout::Slider("Speed", sample.speed, 0, 5);
        MobileGUILayout::LabelField("Rows");
        MobileGUILayout::BeginHorizontal();
        for (const char* name : {"New", "Add", "Save", "Delete"}) MobileGUILayout::Button(name);
        MobileGUILayout::EndHorizontal();
        MobileGUILayout::BeginHorizontal();
        MobileGUILayout::IntField("First level", 1);
        MobileGUILayout::IntField("Last level", 9999);
        MobileGUILayout::EndHorizontal();
        if (MobileGUILayout::Foldout("Default Inspector", sample.isUnfolded)) DrawDefaultInspector();
    }
};

void SavePanel(Script& script, const std::string& file)
{
    static Sample sample;
    PanelGallery::Activate(sample);
    PanelGallery::Instance().Open();
    // The panel gets twenty frames to appear before the picture, and as many to go before the next
    // command runs.
    script.Step(20);
    script.SavePicture(file);
    PanelGallery::Instance().Close();
    script.Step(20);
}

}  // namespace

void AddPanelGallery(Script& script)
{
    script.Add("panel FILE.png", "saves a picture of a developer panel with one of each element",
               [&script](Script::Words& words) { SavePanel(script, Script::ReadPath(words)); });
}

}  // namespace quillow
