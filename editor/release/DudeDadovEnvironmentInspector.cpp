#include "editor/release/DudeDadovEnvironmentInspector.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "editor/inspector/LogConsole.h"
#include "editor/inspector/MobileGUILayout.h"
#include "editor/level/DudeDadovRoriduRodedezuz.h"
#include "editor/level/EditPage.h"
#include "engine/data/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/Debugger.h"
#include "foundation/MobileStorage.h"
#include "foundation/TextExtension.h"
#include "level_data/DataBuild.h"
#include "level_data/LevelFiles.h"
#include "ui/sound/SoundSelector.h"

namespace quillow {
namespace {

using Gui = MobileGUILayout;

const char* const saved = "저장 완료\nSaved.";
const char* const notSaved = "제대로 저장되지 않았습니다.\nNot saved.";
constexpr int mostSounds = 50;  // Aliases, and what one may stand for.
constexpr std::pair<const char*, int ItemUnlockLevel::*> unlockedItems[] = {{"drill", &ItemUnlockLevel::drill},
                                                                            {"row", &ItemUnlockLevel::row},
                                                                            {"col", &ItemUnlockLevel::col},
                                                                            {"shuffle", &ItemUnlockLevel::shuffle}};

void Tell(const std::string& message)
{
    MobileConfirmPopup::ShowAlert("알림", message, "확인 OK");
}

// Does the work, and tells what it answers, with what was warned of. Nothing: it tells the first thing that went wrong.
void Report(const std::function<std::string()>& work, const std::string& failure)
{
    std::vector<std::string> errors, warnings;
    const auto listening = Debugger::OnLocalLog([&](LogLevel level, const std::string& line) {
        if (level >= LogLevel::Warning && Debugger::IsMainThread())
            (level == LogLevel::Warning ? warnings : errors).push_back(line);
    });
    const std::string success = work();
    LogConsole::told = errors;
    const std::string below = !success.empty() ? LogConsole::FirstOf(warnings) : errors.empty() ? "" : errors.front();
    Tell((success.empty() ? failure : success) + (below.empty() ? "" : "\n" + below));
}

// `tell` says what was done.
void Save(EditedSettings& settings, const std::function<std::string()>& tell, const std::string& failure = notSaved)
{
    const std::string replaced = settings.Replaced();
    const auto save = [=, &settings](bool isAgreed) {
        if (isAgreed) Report([&] { return settings.Save(replaced) ? tell() : ""; }, failure);
    };
    if (replaced.empty()) return save(true);
    MobileConfirmPopup::ShowAlert("설정 변경됨",
                                  "그사이 다른 사람도 바꾼 값입니다. 바꿀까요?\nOthers have changed this, too. Replace "
                                  "what they wrote?\n" +
                                      replaced,
                                  "응 Yes", "싫어 No", save);
}

}  // namespace

bool DudeDadovEnvironmentInspector::CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const
{
    return isEditorOrStandAlone && Input::StateOf(Key::LeftAlt).isHeld;
}

void DudeDadovEnvironmentInspector::OnShown()
{
    if (!edited.empty()) return;
    LogConsole::showsErrors = true;
    const auto edit = [this](const char* section, auto& settings, const std::filesystem::path& file, JsonForm form) {
        edited.try_emplace(section, file, settings, form);
    };
    edit("Const", DudeDadovConstant::Instance(), DudeDadovConstant::ExternalPath(), JsonForm::Pretty);
    edit("Sound", SoundSelector::Instance(), SoundSelector::ExternalPath(), JsonForm::Pretty);
    edit("DataSets", DataSetDistribution::Instance(), DataSetDistribution::ExternalPath(), JsonForm::Compact);
    edited.try_emplace("Version", VersioningByCSharp::SettingsFile(), version, JsonForm::Compact,
                       VersioningByCSharp::form);
}

void DudeDadovEnvironmentInspector::OnChangedPostfix()
{
    DudeDadovRoriduRodedezuz::Instance().OnChangedPostfix();
}

void DudeDadovEnvironmentInspector::OnInspectorGUI()
{
    for (auto& [section, settings] : edited) settings.Follow();
    Gui::LabelField("<color=#ff8a80>출시전 필수! Before a release</color>");
    Gui::LabelField("1.DataSet Config");
    if (Gui::Foldout("DataSet Configuration", isShowingDataset)) DrawDataSets();
    Gui::LabelField("2.Unlock Level");
    if (Gui::Foldout("UnlockLevel", isShowingUnlockedLevel)) DrawUnlockLevel();
    Gui::LabelField("3.Merge, Csv, Json, Bin");
    DrawMake();
    Gui::LabelField("4.Version");
    if (Gui::Foldout("Version", isShowingVersion)) DrawVersion();
    DrawTransfer();
    Gui::LabelField("Tuning");
    if (Gui::Foldout("Const", isShowingConstant)) DrawConstants();
    if (Gui::Foldout("Sound", isShowingSound)) DrawSounds();
    if (Gui::Foldout("AuthorMgr", isShowingAuthorManager) && Gui::Button("개발 예정 Planned"))
        Tell("아직 개발 안했지만 에디터에는 있으니 요청하세요.\nNot here yet. Ask for it.");
    if (Gui::Foldout("SuperStar", isShowingSuperAutoStarCount)) {
        autoCountStartIndex = Gui::IntField("Start Index", autoCountStartIndex);
        autoCountEndIndex = Gui::IntField("End Index", autoCountEndIndex);
        if (Gui::Button("All Level Auto Count"))
            Tell("개발 예정이지만 현재 딴거하느라 바빠서..\nPlanned, after other work.");
    }
    Gui::LabelField("Tools");
    LogConsole::showsErrors = Gui::Toggle("Error Console", LogConsole::showsErrors);
    if (Gui::Button("Open Project Foler")) OpenPath(MobileStorage::GetProjectRootPath());
}

// --- What a release needs

void DudeDadovEnvironmentInspector::DrawDataSets()
{
    DataSetDistribution& sets = DataSetDistribution::Instance();
    if (sets.probList.empty()) edited.at("DataSets").ShowExample([&sets] { sets.probList = {{"MASTER", 100}}; });
    if (Gui::Button("Add DataSet")) sets.probList.push_back({"DataSetName", 0});
    const auto master = std::ranges::find(sets.probList, "MASTER", &DataSetDistribution::DataSetPair::dataSet);
    int deleted = -1;
    for (int i = 0; i < std::ssize(sets.probList); ++i) {
        auto& [name, prob, others] = sets.probList[size_t(i)];
        Gui::BeginHorizontal();
        const bool isMaster = i == master - sets.probList.begin();  // The game can't do without it.
        if (isMaster)
            Gui::LabelField(name);
        else
            name = Gui::TextField("DataSet Name", name);
        prob = Gui::IntField("Prob", prob);
        if (!isMaster && Gui::Button("Delete")) deleted = i;
        Gui::EndHorizontal();
    }
    if (deleted >= 0) sets.probList.erase(sets.probList.begin() + deleted);
    if (!Gui::Button("Save DataSets")) return;
    for (auto& [name, prob, others] : sets.probList) {
        name = Trim(name);
        if (!CheckSetName(name)) return;
    }
    Save(edited.at("DataSets"), [&sets]() -> std::string {
        int sum = 0;
        for (const auto& set : sets.probList) sum += set.prob;
        if (sum == 100) return saved;
        LogError("sum of prob != 100");
        return saved + std::string("\nsum of prob != 100");
    });
}

void DudeDadovEnvironmentInspector::DrawUnlockLevel()
{
    const std::string file = MobileStorage::MakeFilePath({"itemUnlockLevel", "", ""}).string();
    ItemUnlockLevel& levels = unlockLevels[file];
    const auto [found, isNew] = edited.try_emplace(file, file, levels, JsonForm::Lean);
    EditedSettings& settings = found->second;
    if (isNew) {
        const LevelFiles set(MobileStorage::GetBasePath());
        if (set.Count() > 0) set.ReadOrMakeUnlockLevel();  // One that was just named may not be there yet.
        settings.Follow();
    }
    if (!settings.HasFile()) return Gui::LabelField("The set has no itemUnlockLevel.txt that can be read.");
    for (const auto& [name, item] : unlockedItems) levels.*item = Gui::IntField(name, levels.*item);
    if (Gui::Button("Save UnlockLevel")) Save(settings, [] { return "저장되었습니다.\nSaved."; });
}

bool DudeDadovEnvironmentInspector::IsSaved() const
{
    return std::ranges::all_of(edited, [](const auto& section) { return section.second.IsSaved(); });
}

void DudeDadovEnvironmentInspector::Discard()
{
    for (auto& [section, settings] : edited) settings.Discard();
}

void DudeDadovEnvironmentInspector::DrawMake()
{
    if (!Gui::Button("Make")) return;
    const auto make = [this]() -> std::string {
        if (!IsSaved()) LogWarning("What is not saved in this panel does not go into the game.");
        const auto* page = Node::Root().FindInChildren<EditPage>();
        if (page && !page->IsSaved()) LogWarning("The open level is not saved, and goes into the game as it was.");
        const int last = edited.at("Const").Saved<DudeDadovConstant>().lastLevelNumber;
        const int all = LevelFiles(MobileStorage::GetBasePath()).Count();
        if (last > 0 && last < all)
            LogWarning(fmt::format("Players reach level {} of {}: see \"lastLevelNumber\".", last, all));
        const auto sets = edited.at("DataSets").Saved<DataSetDistribution>();
        if (!DataBuild::JsonToJsonAndBinary(Resources::DefaultFolder(), sets)) return "";
        return fmt::format("완료\nDone: {}.", fmt::join(DataBuild::GetAllDataSetList(sets), ", "));
    };
    Report(make, "일부만 만들어졌습니다.\nNot all sets of levels were made.");
}

void DudeDadovEnvironmentInspector::DrawVersion()
{
    if (!edited.at("Version").HasFile())
        Gui::LabelField("No version can be read in ProjectSettings.asset. An example:");
    version.bundleVersion = Gui::TextField("bundleVersion", version.bundleVersion);
    version.versionCode = Gui::IntField("versionCode", version.versionCode);
    const auto tell = [this] {
        return fmt::format("버전 변경 성공 - {},{}\nThe version is set.", version.bundleVersion, version.versionCode);
    };
    if (Gui::Button("Set Version")) Save(edited.at("Version"), tell, "버전 변경 실패\nThe version is not set.");
}

// Gives the levels of another set the tutorials of this one, number by number.
void DudeDadovEnvironmentInspector::DrawTransfer()
{
    Gui::LabelField("Transfer All Tutorial");
    transferDataset = Gui::TextField("Transfer to", transferDataset);
    if (!Gui::Button("Transfer")) return;
    const std::string name = Trim(transferDataset);
    if (!CheckSetName(name)) return;
    const LevelFiles source(MobileStorage::GetBasePath()), target(MobileStorage::GetBasePath(name));
    const int count = std::min(source.Count(), target.Count());
    if (count == 0) return Tell("There are no levels in " + (source.Count() == 0 ? Postfix() : name) + ".");
    const std::string levels = std::to_string(count) + " levels of " + name;
    std::vector<OpenFile> known;
    for (int i = 0; i < count; ++i) known.push_back(OpenFile(target.PathOf(i)).Now());
    const auto transfer = [=]() -> std::string {
        std::vector<LevelData> changed;
        for (int i = 0; i < count; ++i) {
            LevelData from;
            if (!source.Read(i, from) || !target.Read(i, changed.emplace_back())) return "";
            changed.back().tutorial = from.tutorial;
        }
        bool isKnown = true;
        const auto check = [&] { return isKnown = std::ranges::none_of(known, &OpenFile::HasChanged); };
        if (target.WriteFirst(changed, check)) return levels + " have the tutorials now.";
        return isKnown ? "" : EditPage::nothingDone;
    };
    const auto work = [=](bool isConfirmed) {
        if (isConfirmed) Report(transfer, notSaved);
    };
    MobileConfirmPopup::ShowAlert(
        "튜토리얼", "튜토리얼을 바꿀까요?\nReplace the tutorials of " + levels + " by those that are saved here?",
        "응 Yes", "싫어 No", work);
}

// --- What all levels share

void DudeDadovEnvironmentInspector::DrawConstants()
{
    DrawDefaultInspector();
    if (Gui::Button("Save Const")) Save(edited.at("Const"), [] { return saved; });
}

void DudeDadovEnvironmentInspector::DrawSounds()
{
    using Kind = SoundAdjustment::AdjType;
    SoundSelector& sounds = SoundSelector::Instance();
    auto& aliases = sounds.soundPairList;
    if (aliases.empty())
        edited.at("Sound").ShowExample([&aliases] {
            aliases = {{.alias = "testAlias",
                        .adjustmentList = {{Kind::MODULE_SOUND, "all_collect", "", 0.1f, 1},
                                           {Kind::RUNTIME, "", "test_sound.wav", 0.3f, 1.5f}}}};
        });
    Gui::LabelField("<color=#ff8a80>구현중 Planned: the game plays no alias yet.</color>");
    Gui::ListLength("Aliases", aliases, {1, mostSounds});
    for (SerializedSoundInfo& info : aliases) {
        info.alias = Gui::TextField("<color=#00ff00>alias</color>", info.alias);
        auto& choices = info.adjustmentList;
        Gui::ListLength("Sounds", choices, {1, mostSounds});
        int selected = std::clamp(info.selected, 0, int(choices.size()) - 1);
        for (int i = 0; i < std::ssize(choices); ++i) {
            SoundAdjustment& sound = choices[size_t(i)];
            if (Gui::Toggle("<color=yellow>check</color>", i == selected)) selected = i;
            sound.adjType = Kind(Gui::Popup("type", int(sound.adjType), {"MODULE_SOUND", "RUNTIME"}));
            if (sound.adjType == Kind::RUNTIME)
                sound.runtimeSoundNameWithExtension = Gui::TextField("fileName", sound.runtimeSoundNameWithExtension);
            else
                sound.moduleSoundName = Gui::TextField("soundName", sound.moduleSoundName);
            sound.delay = Gui::FloatField("delay", sound.delay);
            sound.speed = Gui::FloatField("speed", sound.speed);
        }
        info.selected = selected;
    }
    if (Gui::Button("Save Sound")) Save(edited.at("Sound"), [] { return saved; });
}

}  // namespace quillow
