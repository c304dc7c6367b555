/*
 * Draws a panel of sections that edit the settings shared by all levels, each kept in a project
 * file of its own. OnShown fills the map of EditedFile entries; OnInspectorGUI lets each entry
 * reread its file and then draws the sections, which write straight into the live settings. Only
 * their save buttons reach the disk, mostly by way of Report, which runs the work and tells how it
 * went. OnShown must come first, since the sections look up their entry with at(). Unlock levels
 * join the map when they are first drawn, while Make and Transfer work on files without it.
 */
#include "editor/release/DudeDadovEnvironmentInspector.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "board/DudeDadovConstant.h"
#include "editor/inspector/LogConsole.h"
#include "editor/inspector/MobileGUILayout.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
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
// Pairs each label with a pointer to its member, so that one loop in DrawUnlockLevel reads and
// writes them all. Another item needs its field in ItemUnlockLevel and an entry here.
constexpr std::pair<const char*, int ItemUnlockLevel::*> unlockedItems[] = {{"drill", &ItemUnlockLevel::drill},
                                                                            {"row", &ItemUnlockLevel::row},
                                                                            {"col", &ItemUnlockLevel::col},
                                                                            {"shuffle", &ItemUnlockLevel::shuffle}};

void Tell(const std::string& message)
{
    MobileConfirmPopup::ShowAlert("알림", message, "확인 OK");
}

// Does the work, and tells that it is done, with what was warned of, or the first thing that went wrong.
void Report(const std::function<bool()>& work, const std::string& success, const std::string& failure)
{
    // Kept apart because the outcome decides which list is quoted: warnings after a success,
    // errors after a failure.
    std::vector<std::string> errors, warnings;
    const auto listening = EngineLog::AddHook([&](LogKind kind, const std::string& line, const std::string&) {
        // Lines from other threads are passed over: they may have nothing to do with this work,
        // and the two lists have no lock. Whatever ranks above Warning counts as an error.
        if (kind >= LogKind::Warning && Debugger::IsMainThread())
            (kind == LogKind::Warning ? warnings : errors).push_back(line);
    });
    const bool isDone = work();
    // Errors are handed on even if the work returned true, as it does when data sets are saved
    // with a wrong sum.
    LogConsole::told = errors;
    // An error logged by work that succeeded does not appear in the message. Work of that kind has
    // to put it into its success text, as DrawDataSets does.
    const std::string below = isDone ? LogConsole::FirstOf(warnings) : errors.empty() ? "" : errors.front();
    Tell((isDone ? success : failure) + (below.empty() ? "" : "\n" + below));
}

}  // namespace

// All three conditions must hold. The first is tested before the bridge and the keyboard are
// asked.
bool DudeDadovEnvironmentInspector::CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const
{
    return isEditorOrStandAlone && Bridge().btnShow->IsActiveSelf() && Input::StateOf(Key::LeftAlt).isHeld;
}

void DudeDadovEnvironmentInspector::OnShown()
{
    // The entries are made once. Showing the panel again keeps them, and with them the edits that
    // are not saved yet.
    if (!files.empty()) return;
    LogConsole::showsErrors = true;
    // The section name is the key that the Draw methods pass to files.at(), so both must be
    // spelled alike. EditedFile holds on to the settings by reference, so they have to outlive the
    // map.
    const auto add = [this]<class T>(const char* section, T& settings) {
        files.try_emplace(section, T::ExternalPath(), settings, [&settings] { return settings.Save(); });
    };
    add("Const", DudeDadovConstant::Instance());
    add("Sound", SoundSelector::Instance());
    add("DataSets", DataSetDistribution::Instance());
    const auto path = VersioningByCSharp::SettingsFile();
    // The version is no JSON record, so it brings its own form. The text, such as "1.0.19,35",
    // serves only to compare what is shown with what was saved. Reading ignores the text it is
    // given and goes back to the path; if a line is missing there, the version shown stays and
    // false is returned.
    const EditedFile::Form form{
        .text = [this] { return fmt::format("{},{}", version.bundleVersion, version.versionCode); },
        .read =
            [this, path](const std::string&) {
                const auto read = VersioningByCSharp::Read(path);
                version = read.value_or(version);
                return read.has_value();
            },
        .write = [this, path] { return VersioningByCSharp::Set(path, version); }};
    files.try_emplace("Version", path, form);
}

void DudeDadovEnvironmentInspector::OnChangedPostfix()
{
    DudeDadovRoriduRodedezuz::Instance().OnChangedPostfix();
}

void DudeDadovEnvironmentInspector::OnInspectorGUI()
{
    if (!target) return;
    // Done before any field is drawn, so that a change made by others shows in this very pass.
    // Entries with unsaved edits are left alone by Read.
    for (auto& [section, file] : files) file.Read();
    DudeDadovRoriduRodedezuz::DrawSplitLine("red");
    Gui::LabelField("<color=red>출시전 필수! Before a release</color>");
    Gui::LabelField("1.DataSet Config");
    // A folded section is not run at all: the default data set, for one, is not made before this
    // is opened.
    if (Gui::Foldout("DataSet Configuration", isShowingDataset)) DrawDataSets();
    Gui::LabelField("2.Unlock Level");
    if (Gui::Foldout("UnlockLevel", isShowingUnlockedLevel)) DrawUnlockLevel();
    Gui::LabelField("3.Merge, Csv, Json, Bin");
    DrawMake();
    Gui::LabelField("4.Version");
    if (Gui::Foldout("Version", isShowingVersion)) DrawVersion();
    DudeDadovRoriduRodedezuz::DrawSplitLine();
    DrawTransfer();
    DudeDadovRoriduRodedezuz::DrawSplitLine();
    if (Gui::Foldout("Const", isShowingConstant)) DrawConstants();
    DudeDadovRoriduRodedezuz::DrawSplitLine();
    if (Gui::Foldout("Sound", isShowingSound)) DrawSounds();
    DudeDadovRoriduRodedezuz::DrawSplitLine();
    if (Gui::Foldout("AuthorMgr", isShowingAuthorManager) && Gui::Button("개발 예정 Planned"))
        Tell("아직 개발 안했지만 에디터에는 있으니 요청하세요.\nNot here yet. Ask for it.");
    DudeDadovRoriduRodedezuz::DrawSplitLine();
    if (Gui::Foldout("SuperStar", isShowingSuperAutoStarCount)) {
        autoCountStartIndex = Gui::IntField("Start Index", autoCountStartIndex);
        autoCountEndIndex = Gui::IntField("End Index", autoCountEndIndex);
        if (Gui::Button("All Level Auto Count"))
            Tell("개발 예정이지만 현재 딴거하느라 바빠서..\nPlanned, after other work.");
    }
    DudeDadovRoriduRodedezuz::DrawSplitLine();
    LogConsole::showsErrors = Gui::Toggle("Error Console", LogConsole::showsErrors);
    if (Gui::Button("Open Project Foler")) OpenPath(MobileStorage::GetProjectRootPath());
}

// --- What a release needs

void DudeDadovEnvironmentInspector::DrawDataSets()
{
    DataSetDistribution& sets = DataSetDistribution::Instance();
    // An empty list gets MASTER with the full 100, and Save is called at once, without a button.
    if (sets.probList.empty()) {
        sets.probList = {{"MASTER", 100}};
        files.at("DataSets").Save();
    }
    if (Gui::Button("Add DataSet")) sets.probList.push_back({"DataSetName", 0});
    // Looked up after the button above, because push_back may move the list and invalidate
    // iterators. If there is no MASTER, this is end(), whose index equals the size: no row
    // matches, and every row can be renamed and deleted.
    const auto master = std::ranges::find(sets.probList, "MASTER", &DataSetDistribution::DataSetPair::dataSet);
    // Only the index is noted while the rows are drawn. Erasing inside the loop would shift the
    // rows that are still to come.
    int deleted = -1, sum = 0;
    for (int i = 0; i < std::ssize(sets.probList); ++i) {
        auto& [name, prob] = sets.probList[size_t(i)];
        Gui::BeginHorizontal();
        const bool isMaster = i == master - sets.probList.begin();  // The game can't do without it.
        if (isMaster)
            Gui::LabelField(name);
        else
            name = Gui::TextField("DataSet Name", name);
        prob = Gui::IntField("Prob", prob);
        if (!isMaster && Gui::Button("Delete")) deleted = i;
        Gui::EndHorizontal();
        sum += prob;
    }
    if (deleted >= 0) sets.probList.erase(sets.probList.begin() + deleted);
    // With an empty list the save button is not even drawn, as the first test ends the method.
    if (sets.probList.empty() || !Gui::Button("Save DataSets")) return;
    // Names are trimmed in place before the check, so the trimmed form is what gets saved. The
    // first name that CheckSetName turns down ends the method with nothing written.
    for (auto& [name, prob] : sets.probList) {
        name = Trim(name);
        if (!CheckSetName(name)) return;
    }
    // A wrong sum does not prevent saving. With 60 and 30 the file is written, an error is logged
    // for the sum of 90, and the result is still true.
    const auto saveAndWarn = [&] {
        const bool isSaved = files.at("DataSets").Save();
        if (sum != 100) LogError("sum of prob != 100");
        return isSaved;
    };
    // The sum is mentioned in the success text because Report quotes only warnings after a
    // success, and the line above logs an error.
    Report(saveAndWarn, sum == 100 ? saved : saved + std::string("\nsum of prob != 100"), notSaved);
}

// Of the set that is edited now.
void DudeDadovEnvironmentInspector::DrawUnlockLevel()
{
    const LevelPath name{"itemUnlockLevel", "", ""};
    const auto path = MobileStorage::MakeFilePath(name);
    // The EditedFile made below keeps a reference to this entry, so the entry must stay where it
    // is for as long as the map holds that file.
    ItemUnlockLevel& levels = target->itemUnlockLevel[path];
    const auto write = [&levels, name] { return MobileStorage::WriteText(name, WriteData(levels)); };
    // Built the first time this set is drawn; afterwards the entry that exists is returned.
    // Turning to another set therefore keeps the unsaved numbers of this one, and IsSaved goes on
    // counting them.
    EditedFile& file = files.try_emplace(path, path, levels, write).first->second;
    // An entry that has just been added missed the round of reading in OnInspectorGUI, and its
    // constructor does not read the file. Without this call the first pass would show numbers that
    // don't come from it.
    file.Read();
    for (const auto& [label, item] : unlockedItems) levels.*item = Gui::IntField(label, levels.*item);
    if (Gui::Button("Save UnlockLevel")) Report([&] { return file.Save(); }, "저장되었습니다.\nSaved.", notSaved);
}

// Also covers the unlock levels of sets that were drawn earlier and are not on show now. Before
// the panel was ever shown the map is empty, and that counts as saved.
bool DudeDadovEnvironmentInspector::IsSaved() const
{
    return std::ranges::all_of(files, [](const auto& file) { return file.second.IsSaved(); });
}

void DudeDadovEnvironmentInspector::Discard()
{
    for (auto& [section, file] : files) file.Discard();
}

void DudeDadovEnvironmentInspector::DrawMake()
{
    if (!Gui::Button("Make")) return;
    const auto make = [] {
        // A fresh record is filled from the file instead of using the live instance, so edits that
        // are not saved stay out of what is made.
        DataSetDistribution sets;  // As they are saved.
        Problems problems;
        const std::filesystem::path path = DataSetDistribution::ExternalPath();
        const std::string text = ReadWholeFile(path).value_or("");
        // A missing or empty file is no problem here: the sets keep the defaults of their class.
        if (!text.empty()) ReadData(text, path.filename().string(), sets, problems);
        // Logged so that Report, which listens meanwhile, can quote the first one below its
        // message.
        for (const std::string& problem : problems) LogError(problem);
        // After a problem in the data sets the build is not started.
        return problems.empty() && DataBuild::JsonToJsonAndBinary(Resources::DefaultFolder(), sets);
    };
    Report(make, "완료\nDone.", notSaved);
}

void DudeDadovEnvironmentInspector::DrawVersion()
{
    version.bundleVersion = Gui::TextField("bundleVersion", version.bundleVersion);
    version.versionCode = Gui::IntField("versionCode", version.versionCode);
    // The fields take any text and number. VersioningByCSharp::Set checks them when this is
    // pressed, and Report adds its log line to the failure message.
    if (Gui::Button("Set Version"))
        Report([&] { return files.at("Version").Save(); },
               "버전 변경 성공 - " + version.bundleVersion + "," + std::to_string(version.versionCode) +
                   "\nThe version is set.",
               "버전 변경 실패\nThe version is not set.");
}

// Gives the levels of another set the tutorials of this one, number by number.
void DudeDadovEnvironmentInspector::DrawTransfer()
{
    Gui::LabelField("Transfer <color=yellow>All</color> Tutorial");
    transferDataset = Gui::TextField("Transfer to", transferDataset);
    if (!Gui::Button("Transfer")) return;
    const LevelFiles source(MobileStorage::GetBasePath()), target(MobileStorage::GetBasePath(transferDataset));
    // Only numbers that both sets have are touched: with 120 levels here and 100 there, the first
    // 100.
    const int count = std::min(source.Count(), target.Count());
    // Captures by value, since the answer may come after this method has returned. The files and
    // the count stay those of the question, even if another name is typed meanwhile. Here `target`
    // is the local set of files, not the panel's member.
    const auto transfer = [=](bool isConfirmed) {
        // The answer is part of the loop's condition, so a No runs through without touching a
        // level.
        for (int i = 0; isConfirmed && i < count; ++i) {
            LevelData from, to;
            // Ends at the first level that cannot be read; those before it have been written
            // already.
            if (!source.Read(i, from) || !target.Read(i, to)) return;
            // Only the tutorial is taken over. The target level is read first so that the rest of
            // it is written back as it was.
            to.tutorial = from.tutorial;
            if (!target.Write(i, to)) return;
        }
    };
    MobileConfirmPopup::ShowAlert("튜토리얼",
                                  fmt::format("튜토리얼을 바꿀까요?\nReplace the tutorials of {} levels of {} by those "
                                              "that are saved here?",
                                              count, transferDataset),
                                  "응 Yes", "싫어 No", transfer);
}

// --- What all levels share

void DudeDadovEnvironmentInspector::DrawConstants()
{
    // Both helpers write through a reference, so a typed number counts in the running game at
    // once, and the button below only puts it into the file.
    const auto number = [](const char* name, float& value) { value = Gui::FloatField(name, value); };
    const auto points = [](const char* name, int& value) { value = Gui::IntField(name, value); };
    DudeDadovConstant& constant = DudeDadovConstant::Instance();
    Gui::LabelField("<color=#00ff00>Timing</color>");
    number("boosterFirstDelay", constant.timing.boosterFirstDelay);
    number("boosterGap", constant.timing.boosterGap);
    number("clearPreDelay", constant.timing.clearPreDelay);
    number("composedNormal\nMatchDuration", constant.timing.composedNormalMatchDuration);
    Gui::LabelField("<color=#00ff00>Size</color>");
    number("block", constant.size.blockSize);
    number("layer", constant.size.layerSize);
    Gui::LabelField("<color=#00ff00>Score</color>");
    // This compiles only because NormalBlock() gives a reference that can be written to.
    points("normalBlock", constant.score.NormalBlock());
    points("water", constant.score.water);
    Gui::LabelField("<color=#00ff00>General</color>");
    number("pivot.x", constant.generalValues.missionRootPivot);
    number("gravityScale.normal", constant.generalValues.blockGravityScaleNormal);
    number("limitTime.normal", constant.generalValues.blockLimitTimeNormal);
    number("gravityScale.water", constant.generalValues.blockGravityScaleInWater);
    number("limitTime.water", constant.generalValues.blockLimitTimeInWater);
    if (Gui::Button("Save Const")) Report([&] { return files.at("Const").Save(); }, saved, notSaved);
}

void DudeDadovEnvironmentInspector::DrawSounds()
{
    using Kind = SoundAdjustment::AdjType;
    Gui::LabelField("<color=red>구현중 In work</color>");
    auto& aliases = SoundSelector::Instance().soundPairList;
    // An empty list gets a sample with one sound of each kind, so that there are rows to edit, and
    // Save is called at once.
    if (aliases.empty()) {
        aliases = {{.alias = "testAlias",
                    .adjustmentList = {{Kind::MODULE_SOUND, "all_collect", "", 0.1f, 1},
                                       {Kind::RUNTIME, "", "test_sound.wav", 0.3f, 1.5f}}}};
        files.at("Sound").Save();
    }
    for (SerializedSoundInfo& info : aliases) {
        info.alias = Gui::TextField("<color=#00ff00>alias</color>", info.alias);
        auto& choices = info.adjustmentList;
        int selected = info.selected;
        for (int i = 0; i < std::ssize(choices); ++i) {
            SoundAdjustment& sound = choices[size_t(i)];
            // Makes the toggles act as a group with one choice. With 0 selected, ticking row 2
            // sets it to 0 at the first row and then to 2, and the last one wins. Unticking the
            // selected row changes nothing, so a choice remains.
            if (Gui::Toggle("<color=yellow>check</color>", i == selected)) selected = i;
            // The chosen index is cast straight to AdjType, so the names have to stand in the
            // order of its values.
            sound.adjType = Kind(Gui::Popup("type", int(sound.adjType), {"MODULE_SOUND", "RUNTIME"}));
            // Only the name that fits the type is drawn. The other keeps its value, so switching
            // the type back and forth loses nothing.
            if (sound.adjType == Kind::RUNTIME)
                sound.runtimeSoundNameWithExtension = Gui::TextField("fileName", sound.runtimeSoundNameWithExtension);
            else
                sound.moduleSoundName = Gui::TextField("soundName", sound.moduleSoundName);
            sound.delay = Gui::FloatField("delay", sound.delay);
            sound.speed = Gui::FloatField("speed", sound.speed);
        }
        info.selected = selected;
    }
    if (Gui::Button("Save Sound")) Report([&] { return files.at("Sound").Save(); }, saved, notSaved);
}

}  // namespace quillow
