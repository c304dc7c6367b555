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
constexpr int mostLevels = 9999;
constexpr std::pair<const char*, int ItemUnlockLevel::*> unlockedItems[] = {{"drill", &ItemUnlockLevel::drill},
                                                                            {"row", &ItemUnlockLevel::row},
                                                                            {"col", &ItemUnlockLevel::col},
                                                                            {"shuffle", &ItemUnlockLevel::shuffle}};

template <class T>
std::string TextOf(T& settings)
{
    return WriteJson(settings, JsonForm::Compact);
}

void Tell(const std::string& message)
{
    MobileConfirmPopup::ShowAlert("알림", message, "확인 OK");
}

template <class T>
void Restore(T& settings, const std::string& savedText)
{
    Problems none;
    ReadJson(savedText, "", [&](Fields& fields) { settings.Describe(fields); }, none);
}

// The game reads a copy, which may be older than what was last saved here.
template <class T>
std::string ReadProject(T& settings, const std::filesystem::path& file)
{
    if (const auto text = ReadWholeFile(file)) Restore(settings, *text);
    return TextOf(settings);
}

// Does the work, and tells that it is done, with what was warned of, or the first thing that went wrong.
void Report(const std::function<bool()>& work, const std::string& success, const std::string& failure)
{
    std::vector<std::string> errors, warnings;
    const auto listening = Debugger::OnLocalLog([&](LogLevel level, const std::string& line) {
        if (level >= LogLevel::Warning && Debugger::IsMainThread())
            (level == LogLevel::Warning ? warnings : errors).push_back(line);
    });
    const bool isDone = work();
    LogConsole::told = errors;
    const std::string below = isDone ? LogConsole::FirstOf(warnings) : errors.empty() ? "" : errors.front();
    Tell((isDone ? success : failure) + (below.empty() ? "" : "\n" + below));
}

}  // namespace

bool DudeDadovEnvironmentInspector::CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const
{
    return isEditorOrStandAlone && Input::StateOf(Key::LeftAlt).isHeld;
}

void DudeDadovEnvironmentInspector::OnShown()
{
    if (!savedTexts) {
        LogConsole::showsErrors = true;
        savedTexts = {
            ReadProject(DudeDadovConstant::Instance(), DudeDadovConstant::ExternalPath()),
            ReadProject(DataSetDistribution::Instance(), MobileStorage::GetAssetFolder() / "DataSetDistribution.json"),
            ReadProject(SoundSelector::Instance(), SoundSelector::ExternalPath())};
    }
    const auto read = VersioningByCSharp::Read(VersioningByCSharp::SettingsFile());
    if (read && version == savedVersion) version = savedVersion = *read;
    unlockFile.clear();
}

void DudeDadovEnvironmentInspector::OnChangedPostfix()
{
    DudeDadovRoriduRodedezuz::Instance().OnChangedPostfix();
}

void DudeDadovEnvironmentInspector::OnInspectorGUI()
{
    Gui::LabelField("<color=#ff8a80>출시전 필수! Before a release</color>");
    Gui::LabelField("1.DataSet Config");
    const bool wasFolded = !isShowingDataset;
    if (Gui::Foldout("DataSet Configuration", isShowingDataset)) {
        if (wasFolded) BeginDataSets();
        DrawDataSets();
    }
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

template <class T>
bool DudeDadovEnvironmentInspector::SaveSettings(T& settings, std::string& savedText)
{
    if (!settings.Save(MobileStorage::GetAssetFolder())) return false;
    savedText = TextOf(settings);
    return true;
}

void DudeDadovEnvironmentInspector::BeginDataSets()
{
    DataSetDistribution& sets = DataSetDistribution::Instance();
    if (!sets.probList.empty()) return;
    sets.probList = {{"MASTER", 100}};
    SaveSettings(sets, savedTexts->dataSets);
}

void DudeDadovEnvironmentInspector::DrawDataSets()
{
    DataSetDistribution& sets = DataSetDistribution::Instance();
    if (Gui::Button("Add DataSet")) sets.probList.push_back({"DataSetName", 0});
    const auto master = std::ranges::find(sets.probList, "MASTER", &DataSetDistribution::DataSetPair::dataSet);
    int deleted = -1, sum = 0;
    for (int i = 0; i < std::ssize(sets.probList); ++i) {
        auto& [name, prob, others] = sets.probList[size_t(i)];
        Gui::BeginHorizontal();
        const bool isMaster = i == master - sets.probList.begin();  // The game can't do without it.
        if (isMaster)
            Gui::LabelField(name);
        else
            name = Gui::TextField("DataSet Name", name);
        prob = Gui::IntField("Prob", prob, {0, 100});
        if (!isMaster && Gui::Button("Delete")) deleted = i;
        Gui::EndHorizontal();
        sum += prob;
    }
    if (deleted >= 0) sets.probList.erase(sets.probList.begin() + deleted);
    if (sets.probList.empty() || !Gui::Button("Save DataSets")) return;
    for (auto& [name, prob, others] : sets.probList) {
        name = Trim(name);
        if (!CheckSetName(name)) return;
    }
    const auto saveAndWarn = [&] {
        const bool isSaved = SaveSettings(sets, savedTexts->dataSets);
        if (sum != 100) LogError("sum of prob != 100");
        return isSaved;
    };
    Report(saveAndWarn, sum == 100 ? saved : saved + std::string("\nsum of prob != 100"), notSaved);
}

void DudeDadovEnvironmentInspector::DrawUnlockLevel()
{
    const LevelFiles files(MobileStorage::GetBasePath());
    UnlockLevels& levels = unlockLevels[Postfix()];
    const std::string file = Postfix() + "\n" + MobileStorage::ReadText({"itemUnlockLevel", "", ""}).value_or("");
    if (std::exchange(unlockFile, file) != file && levels.edited == levels.read)
        levels.edited = levels.read = files.ReadOrMakeUnlockLevel();
    if (!levels.edited) return Gui::LabelField("The set's itemUnlockLevel.txt cannot be read: see the log.");
    for (const auto& [name, item] : unlockedItems)
        (*levels.edited).*item = Gui::IntField(name, (*levels.edited).*item, {0, mostLevels});
    if (Gui::Button("Save UnlockLevel"))
        Report([&] { return SaveUnlockLevel(files, levels); }, "저장되었습니다.\nSaved.", notSaved);
}

// Only what was written here replaces what the file holds by now.
bool DudeDadovEnvironmentInspector::SaveUnlockLevel(const LevelFiles& files, UnlockLevels& levels)
{
    auto now = files.ReadOrMakeUnlockLevel();
    if (!now) return false;
    const ItemUnlockLevel &read = *levels.read, &edited = *levels.edited;
    for (const auto& [name, item] : unlockedItems)
        if (edited.*item != read.*item) (*now).*item = edited.*item;
    if (!files.WriteUnlockLevel(*now)) return false;
    levels.read = levels.edited = now;
    return true;
}

bool DudeDadovEnvironmentInspector::IsSaved() const
{
    return version == savedVersion &&
           std::ranges::all_of(unlockLevels, [](const auto& set) { return set.second.edited == set.second.read; }) &&
           (!savedTexts || (savedTexts->constants == TextOf(DudeDadovConstant::Instance()) &&
                            savedTexts->dataSets == TextOf(DataSetDistribution::Instance()) &&
                            savedTexts->sounds == TextOf(SoundSelector::Instance())));
}

void DudeDadovEnvironmentInspector::Discard()
{
    version = savedVersion;
    unlockLevels.clear();
    unlockFile.clear();
    if (!savedTexts) return;
    Restore(DudeDadovConstant::Instance(), savedTexts->constants);
    Restore(DataSetDistribution::Instance(), savedTexts->dataSets);
    Restore(SoundSelector::Instance(), savedTexts->sounds);
}

void DudeDadovEnvironmentInspector::DrawMake()
{
    if (Gui::Button("Make"))
        Report(
            [this] {
                if (!IsSaved()) LogWarning("What is not saved in this panel does not go into the game.");
                const auto* page = Node::Root().FindInChildren<EditPage>();
                if (page && !page->IsSaved())
                    LogWarning("The open level is not saved, and goes into the game as it was.");
                const int last = DudeDadovConstant::Instance().lastLevelNumber;
                const int all = LevelFiles(MobileStorage::GetBasePath()).Count();
                if (last > 0 && last < all)
                    LogWarning(fmt::format("Players reach level {} of {}: see \"lastLevelNumber\".", last, all));
                return DataBuild::JsonToJsonAndBinary(Resources::DefaultFolder());
            },
            fmt::format("완료\nDone: {}.", fmt::join(DataBuild::GetAllDataSetList(), ", ")), notSaved);
}

void DudeDadovEnvironmentInspector::DrawVersion()
{
    version.bundleVersion = Gui::TextField("bundleVersion", version.bundleVersion);
    version.versionCode = Gui::IntField("versionCode", version.versionCode, {0, std::numeric_limits<int>::max() - 1});
    if (Gui::Button("Set Version"))
        Report(
            [&] {
                if (!VersioningByCSharp::Set(VersioningByCSharp::SettingsFile(), version)) return false;
                savedVersion = version;
                return true;
            },
            "버전 변경 성공 - " + version.bundleVersion + "," + std::to_string(version.versionCode) +
                "\nThe version is set.",
            "버전 변경 실패\nThe version is not set.");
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
    const auto transfer = [=] {
        for (int i = 0; i < count; ++i) {
            LevelData from, to;
            if (!source.Read(i, from) || !target.Read(i, to)) return false;
            to.tutorial = from.tutorial;
            if (!target.Write(i, to)) return false;
        }
        return true;
    };
    const std::string levels = std::to_string(count) + " levels of " + name;
    const auto work = [=](bool isConfirmed) {
        if (isConfirmed) Report(transfer, levels + " have the tutorials now.", notSaved);
    };
    MobileConfirmPopup::ShowAlert(
        "튜토리얼", "튜토리얼을 바꿀까요?\nReplace the tutorials of " + levels + " by those that are saved here?",
        "응 Yes", "싫어 No", work);
}

// --- What all levels share

void DudeDadovEnvironmentInspector::DrawConstants()
{
    DrawDefaultInspector();
    if (Gui::Button("Save Const"))
        Report([&] { return SaveSettings(*target, savedTexts->constants); }, saved, notSaved);
}

void DudeDadovEnvironmentInspector::DrawSounds()
{
    using Kind = SoundAdjustment::AdjType;
    SoundSelector& sounds = SoundSelector::Instance();
    auto& aliases = sounds.soundPairList;
    if (aliases.empty()) {
        aliases = {{.alias = "testAlias",
                    .adjustmentList = {{Kind::MODULE_SOUND, "all_collect", "", 0.1f, 1},
                                       {Kind::RUNTIME, "", "test_sound.wav", 0.3f, 1.5f}}}};
        SaveSettings(sounds, savedTexts->sounds);
    }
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
    if (Gui::Button("Save Sound")) Report([&] { return SaveSettings(sounds, savedTexts->sounds); }, saved, notSaved);
}

}  // namespace quillow
