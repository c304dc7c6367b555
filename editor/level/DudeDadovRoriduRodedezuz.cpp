/*
 * Draws the level panel and writes what is set there into the level held by the shared
 * EditLevelConditions. OnInspectorGUI runs through the sections in a fixed order; its input
 * widgets take the present value and return the new one, so showing and editing are a single pass.
 * Loading, saving, swapping or checking levels is not done here: a button raises an event on the
 * conditions and leaves the work to its listeners. The helpers at the top carry the repeated
 * parts, and keep the detail and colour of a block in step with its type.
 */
#include "editor/level/DudeDadovRoriduRodedezuz.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>

#include "devtools/solver/HeuristicScriptable.h"
#include "editor/inspector/LogConsole.h"
#include "editor/inspector/MobileGUILayout.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/level/EditPage.h"
#include "editor/level/EditPalette.h"
#include "engine/input/Input.h"
#include "foundation/MobileStorage.h"
#include "legacy/Scene.h"

namespace quillow {
namespace {

using GUI = MobileGUILayout;

// Upper end of the range given to both ListLength calls in DrawSpawns.
constexpr int mostRules = 50;  // Spawn rules, and columns of one.

struct Option {
    std::string name;
    int value;
};

// A value that is not offered stays, until another is picked.
template <class T>
void Choose(const char* label, T& value, const std::vector<Option>& options)
{
    std::vector<std::string> names;
    for (const Option& option : options) names.push_back(option.name);
    // For a value that is not offered, now is end(), so its index equals options.size(), which is
    // just where the extra name is added. With three options the extra one has index 3; as long as
    // it stays picked, the test against options.size() fails and the value is left alone.
    const auto now = std::ranges::find(options, int(value), &Option::value);
    if (now == options.end()) names.push_back(fmt::format("{} (not in the list)", int(value)));
    // As size_t, a negative index would become a huge number and also leave the value unchanged.
    const auto picked = size_t(GUI::Popup(label, int(now - options.begin()), names));
    if (picked < options.size()) value = T(options[picked].value);
}

// The numbers in these tables are what Choose casts to the type of the edited field, so they have
// to match the values of its enum.
const std::vector<Option> missionTypes{{"NONE", 0}, {"BLOCK", 1}, {"LAYER", 2}};
const std::vector<Option> blockTypes{{"NONE", 0},    {"NORMAL", 1}, {"ITEM", 2},      {"SINKER", 3},
                                     {"BLOCKER", 4}, {"WATER", 5},  {"EMPTYWATER", 6}};
// Copies blockTypes, which therefore has to be defined above it: constants of one source file are
// initialised in the order in which they stand.
const std::vector<Option> taughtTypes = [] {
    std::vector<Option> types = blockTypes;
    types.push_back({"BOTTLE", int(BlockType::ROCKET)});  // No mission asks for them, and no rule brings them.
    return types;
}();
const std::vector<Option> colors{{"RANDOM", 0}, {"BLUE", 1},  {"RED", 2},   {"PURPLE", 3},
                                 {"YELLOW", 4}, {"GREEN", 5}, {"ORANGE", 6}};
const std::vector<Option> layerTypes{{"NONE", 0}, {"BUBBLE", 1}, {"CAGE", 7}};  // Missions ask for them.
const std::vector<Option> taughtLayers{{"NONE", 0}, {"BUBBLE", 1}, {"CAGE", 7}, {"CLOTH", 8}};
const std::vector<Option> spawnColors{{"DEFAULT", 0}, {"BY_RATE", 1}};

// Every kind of a type, under the name that the palette has for it.
std::vector<Option> DetailsOf(BlockType type)
{
    std::vector<Option> options;
    // Kinds marked isPart are left out, so a cell that merely belongs to a larger piece cannot be
    // chosen by itself.
    for (const KindRow& kind : BlockKinds::All())
        if (kind.kind.type == type && !kind.isPart)
            options.push_back({EditPalette::LabelOf(kind.kind), kind.kind.detail});
    // The order by name also decides the default: ChooseType takes the first entry.
    std::ranges::sort(options, {}, &Option::name);
    return options;
}

// The kind within a type. What it has no use for is nothing.
void DrawDetail(BlockType type, int& detail, BlockColor& color)
{
    // A NORMAL block is told apart by its colour, so its detail is set back to 0. Items, sinkers
    // and blockers are the reverse: the detail is chosen and the colour goes back to RANDOM.
    if (type == BlockType::NORMAL) {
        Choose("BlockColor", color, colors);
        detail = 0;
        return;
    }
    const char* label = type == BlockType::ITEM      ? "Item"
                        : type == BlockType::SINKER  ? "Sinker"
                        : type == BlockType::BLOCKER ? "Blocker"
                                                     : nullptr;
    // The remaining types draw nothing here and leave detail and colour as they were.
    if (!label) return;
    Choose(label, detail, DetailsOf(type));
    color = BlockColor::RANDOM;
}

// Another type begins with a kind of its own.
template <class T>
void ChooseType(const char* label, T& type, int& detail, const std::vector<Option>& types)
{
    // Kept to notice a change. While the type stays the same, its detail is not touched, even if
    // it is not among the known kinds.
    const T before = type;
    Choose(label, type, types);
    if (type == before) return;
    const auto kinds = DetailsOf(BlockType(type));
    // A detail that also exists within the new type is kept; otherwise the first kind by name
    // replaces it. A type without kinds keeps the old number.
    if (!kinds.empty() && std::ranges::find(kinds, detail, &Option::value) == kinds.end()) detail = kinds.front().value;
}

// The type is drawn first, so the detail below it already belongs to a type picked in this same
// pass.
template <class T>
void DrawKind(T& type, int& detail, BlockColor& color)
{
    ChooseType("BlockType", type, detail, blockTypes);
    DrawDetail(BlockType(type), detail, color);
}

// Entries with a button each that takes them away, and one that adds another.
template <class T, class Draw>
void DrawList(const char* name, std::vector<T>& items, Draw draw, const char* color = "#00ffff")
{
    // Adding comes before the iterators are taken, since emplace_back may move the vector's
    // storage and would make them invalid. The new entry is drawn in this same pass.
    if (GUI::Button(fmt::format("<color={}>Add {}</color>", color, name))) items.emplace_back();
    auto deleted = items.end();
    for (auto item = items.begin(); item != items.end(); ++item) {
        draw(*item);
        // Only remembered here, because erasing inside the loop would invalidate the iterator it
        // runs on. One entry at most goes in a pass.
        if (GUI::Button(fmt::format("<color={}>Delete {}</color>", color, name))) deleted = item;
    }
    if (deleted != items.end()) items.erase(deleted);
}

}  // namespace

bool DudeDadovRoriduRodedezuz::CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const
{
    // An inactive show button blocks the gesture whatever keys are held.
    if (!Bridge().btnShow->IsActiveSelf()) return false;  // Outside the editor.
    // With isEditorOrStandAlone the right Alt key has to be held as well; elsewhere the rule of
    // the base class decides.
    return isEditorOrStandAlone ? Input::StateOf(Key::RightAlt).isHeld
                                : RoriduRodedezuzBase::CheckAdditionalGestureCondition(isEditorOrStandAlone);
}

void DudeDadovRoriduRodedezuz::OnChangedPostfix()
{
    if (target) target->onChangedPostfix.Raise();
}

void DudeDadovRoriduRodedezuz::OnInspectorGUI()
{
    if (!target) return;
    // A reference, so the slider's result goes straight into the level. It is an index into
    // heuristicChoice, hence the upper end of size minus one.
    int& weights = target->level.hueristicType;
    weights =
        GUI::IntSlider("HueristicType", weights, 0, int(HeuristicScriptable::Instance().heuristicChoice.size()) - 1);
    DrawLevels();
    target->level.touchLimit = GUI::IntField("<color=yellow>Move</color>", target->level.touchLimit);
    DrawSplitLine();
    DrawTutorial();
    DrawSplitLine();
    // Adds the fields that the conditions describe themselves, between the tutorial and the
    // hand-made sections.
    DrawDefaultInspector();
    DrawSpawns();
    DrawMissions();
    DrawChecks();
    DrawScenes();
    if (GUI::Button("Open Level Path")) OpenPath(MobileStorage::GetBasePath());
}

void DudeDadovRoriduRodedezuz::DrawSplitLine(const char* color)
{
    // The format pads an empty text with dashes to 84 characters.
    GUI::LabelField(fmt::format("<size=20><color={}>{:-<84}</color></size>", color, ""));  // As wide as a panel.
}

void DudeDadovRoriduRodedezuz::DrawLevels()
{
    EditLevelConditions& asked = *target.Get();
    // With levelIndex 12 and levelLength 10 the slider runs to 12, so the current level still lies
    // within its range.
    const int length = std::max(asked.levelLength, asked.levelIndex);  // Others may have taken the last ones away.
    const int wanted = GUI::IntSlider("Level", asked.levelIndex, 1, length);
    // Raised only on a difference; otherwise drawing the panel would load the level again each
    // time.
    if (wanted != asked.levelIndex) asked.onLevelLoad.Raise(wanted);
    GUI::BeginHorizontal();
    if (GUI::Button("New")) asked.onNew.Raise();
    // Add and DeleteLevel hand over the current index, while New and SaveLevel carry no argument.
    if (GUI::Button("Add")) asked.onAdd.Raise(asked.levelIndex);
    if (GUI::Button("SaveLevel")) asked.onSaveLevel.Raise();
    if (GUI::Button("DeleteLevel")) asked.onDeleteLevel.Raise(asked.levelIndex);
    GUI::EndHorizontal();
    GUI::BeginHorizontal();
    // The number lives in the panel rather than in the level, so it stays between draws and when
    // another level is loaded. Moving this slider changes nothing until the button beside it is
    // pressed.
    changeNumber = GUI::IntSlider("ChangeLevel", changeNumber, 1, asked.levelLength);
    if (GUI::Button("ChangeLevel", {.width = 240})) asked.onChangeLevel.Raise(asked.levelIndex, changeNumber);
    GUI::EndHorizontal();
}

void DudeDadovRoriduRodedezuz::DrawTutorial()
{
    // While folded, none of the steps below are drawn and their values stay as they are.
    if (!GUI::Foldout("Tutorial", isShowingTutorial)) return;
    target->playTutorialInEditor = GUI::Toggle("Play Tutorial", target->playTutorialInEditor);
    DrawList(
        "Tutorial", target->level.tutorial, [this](TutorialModel& step) { DrawStep(step); }, "#FEFF00");
}

void DudeDadovRoriduRodedezuz::DrawStep(TutorialModel& step)
{
    using Detail = TutorialModel::TutorialDetailType;
    GUI::LabelField("<color=#FEFF00>Tutorial</color>");
    step.turn = GUI::IntField("turn", step.turn);
    step.message = GUI::TextField("message", step.message);
    step.isFinger = GUI::Toggle("isFinger", step.isFinger);
    Choose("touchType", step.touchType, {{"INTERACTION", 0}, {"BUTTON", 1}});
    Choose("tutorialType", step.tutorialType,
           {{"POINT", 0}, {"ITEM", 1}, {"BLOCKTYPE", 2}, {"MISSION", 3}, {"LAYERTYPE", 4}, {"LAYERTYPE2", 5}});
    step.position = GUI::FloatField("position", step.position);
    // Only the list that belongs to the chosen tutorialType is drawn. The others keep their
    // entries, so switching the type and back loses nothing.
    if (step.tutorialType == Detail::POINT)
        DrawList("Point", step.pointArray, [](TutorialModel::TutorialPoint& point) {
            GUI::BeginHorizontal();
            point.x = GUI::IntField("point.x", point.x);
            point.y = GUI::IntField("point.y", point.y);
            GUI::EndHorizontal();
        });
    if (step.tutorialType == Detail::ITEM)
        DrawList("Item", step.itemIndexArray, [](int& item) { item = GUI::IntField("item", item); });
    if (step.tutorialType == Detail::BLOCKTYPE)
        DrawList("Block", step.blockInfoArray, [](BlockInfo& block) {
            ChooseType("blockType", block.blockType, block.detailType, taughtTypes);
            Choose("blockColor", block.blockColor, colors);
            // With a single kind there is nothing to choose, and ChooseType has already set its
            // detail when the type changed.
            if (const auto kinds = DetailsOf(block.blockType); kinds.size() > 1)
                Choose("detailType", block.detailType, kinds);
            block.blockLife = GUI::IntField("blockLife", block.blockLife);
        });
    // Both layer types edit the same layerInfoArray, so entries made for one show up under the
    // other.
    if (step.tutorialType == Detail::LAYERTYPE || step.tutorialType == Detail::LAYERTYPE2)
        DrawList("Layer", step.layerInfoArray,
                 [](LayerInfo& layer) { Choose("layerType", layer.layerType, taughtLayers); });
}

void DudeDadovRoriduRodedezuz::DrawSpawns()
{
    auto& rules = target->level.spawnInfo;
    // The length is settled before the loop, which reads rules.size() afresh and so follows the
    // new length in the same pass.
    GUI::ListLength("Spawn Length", rules, {0, mostRules});
    for (size_t k = 0; k < rules.size(); ++k) {
        SpawnConditions& rule = rules[k];
        // Shown from 1, while the index k runs from 0.
        GUI::LabelField(fmt::format("<< Spawn {} >> ", k + 1));
        DrawKind(rule.blockType, rule.detailType, rule.blockColor);
        GUI::BeginHorizontal();
        rule.blockLife = GUI::IntField("Life", rule.blockLife);
        rule.max = GUI::IntField("Max", rule.max);
        rule.min = GUI::IntField("Min", rule.min);
        GUI::EndHorizontal();
        GUI::BeginHorizontal();
        rule.spawnCount = GUI::IntField("Spawn Count", rule.spawnCount);
        rule.interval = GUI::IntField("Interval", rule.interval);
        GUI::EndHorizontal();
        Choose("SpawnColor", rule.spawnColor, spawnColors);
        GUI::ListLength("colsCount", rule.cols, {0, mostRules});
        for (int& column : rule.cols) column = GUI::IntField("x", column);
    }
}

void DudeDadovRoriduRodedezuz::DrawMissions()
{
    auto& missions = target->level.missionInfo;
    for (size_t k = 0; k < missions.size(); ++k) {
        MissionConditions& mission = missions[k];
        GUI::LabelField(fmt::format("<< Mission {} >> ", k + 1));
        Choose("MissionType", mission.missionType, missionTypes);
        // The whole entry goes back to its defaults, so a mission switched off keeps no count or
        // kind from before. The entry itself stays in the list, and the numbers of those after it
        // do not shift.
        if (mission.missionType == MissionType::NONE) {
            mission = {};
            continue;
        }
        if (mission.missionType == MissionType::LAYER) {
            Choose("LayerType", mission.type, layerTypes);
            // A layer has no block colour, detail or life; clearing them removes what an earlier
            // block mission left in the same entry.
            mission.blockColor = BlockColor::RANDOM;
            mission.detailType = mission.blockLife = 0;
        }
        if (mission.missionType == MissionType::PIECE) {
            // Copies of the values, taken before DrawKind changes the originals through
            // references. A new colour alone does not reset the life.
            const auto before = std::pair(mission.type, mission.detailType);
            DrawKind(mission.type, mission.detailType, mission.blockColor);
            if (before != std::pair(mission.type, mission.detailType)) mission.blockLife = 0;  // It was that kind's.
        }
        mission.missionCount = GUI::IntField("Count", mission.missionCount);
    }
}

void DudeDadovRoriduRodedezuz::DrawChecks()
{
    EditLevelConditions& asked = *target.Get();
    GUI::BeginHorizontal();
    if (GUI::Button("Auto Mission")) asked.onAutoMission.Raise();
    if (GUI::Button("Auto Star Count")) asked.onAutoStarCount.Raise();
    if (GUI::Button("Split")) asked.onSplit.Raise();
    if (GUI::Button("Merge")) asked.onMerge.Raise();
    if (GUI::Button("Level Check Mission")) asked.onLevelCheckMission.Raise();
    GUI::EndHorizontal();
    GUI::BeginHorizontal();
    // Negative input becomes 0: an entry of -5 is stored as 0.
    asked.startCheckLevel = std::max(GUI::IntField("Start Level", asked.startCheckLevel), 0);
    asked.endCheckLevel = std::max(GUI::IntField("End Level", asked.endCheckLevel), 0);
    GUI::EndHorizontal();
    if (GUI::Button("All Level Check Mission"))
        asked.onAllLevelCheckMission.Raise(asked.startCheckLevel, asked.endCheckLevel);
    if (GUI::Button("All Level Check Valid")) asked.onCheckVaild.Raise();
    if (GUI::Button("Show Log Console")) LogConsole::Open();
}

// Where the older scene director leads the screens.
void DudeDadovRoriduRodedezuz::DrawScenes()
{
    using legacy::Scene;
    const Node* current = Scene::CurrentScene();
    const std::string scene = current ? current->name : "";
    // The scene is tested first, so the button is not even drawn in other scenes.
    if (scene == "EditScene" && GUI::Button("Save & Move To PlayScene"))
        Scene::SendMessage(&EditPage::OnClickPlayWithCallback, [this](bool isSaved) {
            // The panel closes only once the callback reports a successful save; after a failed
            // one it stays open with the level still at hand.
            if (isSaved) Close();
        });
    if (scene == "EditScene" && GUI::Button("Move To MainScene")) {
        Close();
        // Hands three flags to the next scene, all false.
        Scene::ChangeTo("MainScene", std::vector<bool>(3));
    }
    if (scene == "PlayScene" && GUI::Button("Move To EditScene")) Scene::ChangeTo("EditScene");
}

}  // namespace quillow
