/*
 * Draws the panel for the heuristic's settings and the key that first brings it up. HeuristicKey
 * waits for the left Alt outside the editor, activates the panel's class once and then switches
 * itself off. The fields write straight into the settings object, and only the two buttons at the
 * top save or load it.
 */
#include "editor/solver/HeuristicRoriduRodedezuz.h"

#include <fmt/format.h>

#include "editor/inspector/MobileGUILayout.h"
#include "editor/level/EditPage.h"
#include "engine/data/EnumName.h"
#include "engine/input/Input.h"
#include "foundation/Root.h"
#include "ui/PageManager.h"

namespace quillow {
namespace {

using Gui = MobileGUILayout;

const Registered<HeuristicKey> registered("HeuristicKey");

// Upper bounds for the lengths that can be set in the panel.
constexpr int mostChoices = 50, mostItems = 50;

std::vector<std::string> ItemNames()
{
    std::vector<std::string> names;
    // The position of a name must equal the item's value, since DrawChoice casts the popup's index
    // back to BlockItem. An item placed after BIGPOP would not be listed.
    for (int i = 0; i <= int(BlockItem::BIGPOP); ++i) names.push_back(EnumName(BlockItem(i)));
    return names;
}

// There the key is that of another panel.
bool IsInEditor()
{
    // Without a current page the cast gives null, which reads as false.
    return dynamic_cast<const EditPage*>(PageManager::CurrentPage());
}

}  // namespace

void HeuristicKey::Update()
{
    if (!Input::StateOf(Key::LeftAlt).isHeld || IsInEditor()) return;
    HeuristicRoriduRodedezuz::Activate(HeuristicScriptable::Instance());
    HeuristicRoriduRodedezuz::Deactive();
    // Once is enough: from here on this component no longer looks at the key.
    SetEnabled(false);
}

bool HeuristicRoriduRodedezuz::CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const
{
    return !IsInEditor() && RoriduRodedezuzImpl::CheckAdditionalGestureCondition(isEditorOrStandAlone);
}

void HeuristicRoriduRodedezuz::OnInspectorGUI()
{
    HeuristicScriptable& setting = *target;
    auto& choices = setting.heuristicChoice;
    const DataRoot* data = Root::Data();
    // Levels count from 1 here. Without data the sliders get the range 1 to 1.
    const int levels = data ? int(data->levelData.size()) : 1;
    Gui::BeginHorizontal();
    if (Gui::Button("SaveSetting")) setting.SaveData();
    if (Gui::Button("LoadSetting")) setting.LoadData();
    Gui::EndHorizontal();
    Gui::LabelField("PlayType");
    setting.isCurrentTypePlay = Gui::Toggle("IsCurrentTypePlay", setting.isCurrentTypePlay);
    setting.type = Gui::IntSlider("type", setting.type, 0, int(choices.size()) - 1);
    setting.isCurrentLevelPlay = Gui::Toggle("IsCurrentLevelPlay", setting.isCurrentLevelPlay);
    Gui::LabelField("LevelInfo");
    setting.firstLevel = Gui::IntSlider("firstLevel", setting.firstLevel, 1, levels);
    setting.lastLevel = Gui::IntSlider("lastLevel", setting.lastLevel, 1, levels);
    Gui::LabelField("Speed");
    // The slider knows whole numbers only, so drawing it cuts a scale of 1.5 to 1 and stores that.
    setting.timeScale = float(Gui::IntSlider("timeScale", int(setting.timeScale), 1, 15));
    // Stands before the loop, so that rows just added or removed are already right in this pass.
    Gui::ListLength("Setting Length", choices, {0, mostChoices});
    // Headings count from 1, the slider for the type from 0.
    for (size_t i = 0; i < choices.size(); ++i) DrawChoice(int(i) + 1, choices[i]);
}

void HeuristicRoriduRodedezuz::DrawChoice(int number, HeuristicChoice& choice)
{
    Gui::LabelField(fmt::format("<< Type {} >> ", number));
    choice.crushNormalMul = Gui::IntField("CrushNormalMul", choice.crushNormalMul);
    choice.crushItemMul = Gui::IntField("CrushItemMul", choice.crushItemMul);
    choice.createItemMul = Gui::IntField("CreateItemMul", choice.createItemMul);
    choice.missionMul = Gui::IntField("MissionMul", choice.missionMul);
    auto& items = choice.heuristicSpecialTypes;
    Gui::ListLength("SpecailTypeCount", items, {0, mostItems});
    // Built at the first call and kept, as the names don't change while the game runs.
    static const std::vector<std::string> itemNames = ItemNames();
    for (auto& [item, rate] : items) {
        Gui::BeginHorizontal();
        item = BlockItem(Gui::Popup("Item", int(item), itemNames));
        rate = Gui::IntField("Rate", rate);
        Gui::EndHorizontal();
    }
}

}  // namespace quillow
