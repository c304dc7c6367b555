#include "editor/release/DudeDadovEnvironmentInspector.h"

#include "editor/inspector/LogConsole.h"
#include "editor/inspector/MobileGUILayout.h"
#include "editor/level/DudeDadovRoriduRodedezuz.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Resources.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/Debugger.h"
#include "foundation/MobileStorage.h"
#include "level_data/DataBuild.h"
#include "level_data/LevelFiles.h"
#include "ui/SoundSelector.h"

namespace quillow {
namespace {

using Gui = MobileGUILayout;

void Tell(const std::string& message)
{
    MobileConfirmPopup::ShowAlert("알림", message, "확인");
}

// Does the work, and tells that it is done or the first thing that went wrong.
void Report(const std::function<bool()>& work, const std::string& success, const std::string& failure)
{
    std::string fault;
    const auto listening = Debugger::OnLocalLog([&](LogLevel level, const std::string& line) {
        if (level >= LogLevel::Error && fault.empty()) fault = "\n" + line;
    });
    const bool showsErrors = std::exchange(LogConsole::showsErrors, false);  // The message says it.
    const bool isDone = work();
    LogConsole::showsErrors = showsErrors;
    Tell(isDone ? success : failure + fault);
}

}  // namespace

bool DudeDadovEnvironmentInspector::CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const
{
    return isEditorOrStandAlone && Input::StateOf(Key::LeftAlt).isHeld;
}

void DudeDadovEnvironmentInspector::OnShown()
{
    if (!std::exchange(wasShown, true)) LogConsole::showsErrors = true;
    if (const auto read = VersioningByCSharp::Read(VersioningByCSharp::SettingsFile())) version = *read;
    unlockSet.clear();
}

void DudeDadovEnvironmentInspector::OnChangedPostfix()
{
    DudeDadovRoriduRodedezuz::Instance().OnChangedPostfix();
}

void DudeDadovEnvironmentInspector::OnInspectorGUI()
{
    Gui::LabelField("<color=#ff8a80>출시전 필수!</color>");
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
    if (Gui::Foldout("AuthorMgr", isShowingAuthorManager) && Gui::Button("개발 예정"))
        Tell("아직 개발 안했지만 에디터에는 있으니 요청하세요.");
    if (Gui::Foldout("SuperStar", isShowingSuperAutoStarCount)) {
        autoCountStartIndex = Gui::IntField("Start Index", autoCountStartIndex);
        autoCountEndIndex = Gui::IntField("End Index", autoCountEndIndex);
        if (Gui::Button("All Level Auto Count")) Tell("개발 예정이지만 현재 딴거하느라 바빠서..");
    }
    Gui::LabelField("Tools");
    LogConsole::showsErrors = Gui::Toggle("Error Console", LogConsole::showsErrors);
    if (Gui::Button("Open Project Foler")) {
        const std::string folder = MobileStorage::GetProjectRootPath().string();
        Device::Get().SetClipboard(folder);
        Tell(folder + "\nIt is in the clipboard.");
    }
}

// --- What a release needs

void DudeDadovEnvironmentInspector::DrawDataSets()
{
    DataSetDistribution& sets = DataSetDistribution::Instance();
    const auto save = [&] { return sets.Save(MobileStorage::GetAssetFolder()); };
    if (sets.probList.empty()) {
        sets.probList = {{"MASTER", 100}};
        save();
    }
    if (Gui::Button("Add DataSet")) sets.probList.push_back({"DataSetName", 0});
    int deleted = -1, sum = 0;
    for (int i = 0; i < std::ssize(sets.probList); ++i) {
        auto& [name, prob] = sets.probList[size_t(i)];
        Gui::BeginHorizontal();
        name = Gui::TextField("DataSet Name", name);
        prob = Gui::IntField("Prob", prob, {0, 100});
        if (Gui::Button("Delete")) deleted = i;
        Gui::EndHorizontal();
        sum += prob;
    }
    if (deleted >= 0) sets.probList.erase(sets.probList.begin() + deleted);
    if (sets.probList.empty() || !Gui::Button("Save DataSets")) return;
    for (const auto& [name, prob] : sets.probList)
        if (!IsPlainName(name)) return Tell("A data set has the name of one folder, which \"" + name + "\" cannot be.");
    if (sum != 100) LogError("sum of prob != 100");
    Report(save, sum == 100 ? "저장 완료" : "저장 완료\nsum of prob != 100", "제대로 저장되지 않았습니다.");
}

void DudeDadovEnvironmentInspector::DrawUnlockLevel()
{
    const LevelFiles files(MobileStorage::GetBasePath());
    if (std::exchange(unlockSet, Postfix()) != Postfix()) itemUnlockLevel = files.ReadOrMakeUnlockLevel();
    if (!itemUnlockLevel) return Gui::LabelField("The set's itemUnlockLevel.txt cannot be read: see the log.");
    itemUnlockLevel->drill = Gui::IntField("drill", itemUnlockLevel->drill);
    itemUnlockLevel->row = Gui::IntField("row", itemUnlockLevel->row);
    itemUnlockLevel->col = Gui::IntField("col", itemUnlockLevel->col);
    itemUnlockLevel->shuffle = Gui::IntField("shuffle", itemUnlockLevel->shuffle);
    if (Gui::Button("Save UnlockLevel"))
        Report([&] { return files.WriteUnlockLevel(*itemUnlockLevel); }, "저장되었습니다.",
               "제대로 저장되지 않았습니다.");
}

void DudeDadovEnvironmentInspector::DrawMake()
{
    if (Gui::Button("Make"))
        Report([] { return DataBuild::JsonToJsonAndBinary(Resources::DefaultFolder()); }, "완료",
               "제대로 저장되지 않았습니다.");
}

void DudeDadovEnvironmentInspector::DrawVersion()
{
    version.bundleVersion = Gui::TextField("bundleVersion", version.bundleVersion);
    version.versionCode = Gui::IntField("versionCode", version.versionCode, {0, std::numeric_limits<int>::max() - 1});
    if (Gui::Button("Set Version"))
        Report([&] { return VersioningByCSharp::Set(VersioningByCSharp::SettingsFile(), version); },
               "버전 변경 성공 - " + version.bundleVersion + "," + std::to_string(version.versionCode),
               "버전 변경 실패");
}

// Gives the levels of another set the tutorials of this one, number by number.
void DudeDadovEnvironmentInspector::DrawTransfer()
{
    Gui::LabelField("Transfer All Tutorial");
    transferDataset = Gui::TextField("Transfer to", transferDataset);
    if (!Gui::Button("Transfer")) return;
    if (!IsPlainName(transferDataset))
        return Tell("A data set has the name of one folder, which \"" + transferDataset + "\" cannot be.");
    const LevelFiles source(MobileStorage::GetBasePath()), target(MobileStorage::GetBasePath(transferDataset));
    const int count = std::min(source.Count(), target.Count());
    const auto transfer = [&] {
        for (int i = 0; i < count; ++i) {
            LevelData from, to;
            if (!source.Read(i, from) || !target.Read(i, to)) return false;
            to.tutorial = from.tutorial;
            if (!target.Write(i, to)) return false;
        }
        return true;
    };
    Report(transfer, std::to_string(count) + " levels of " + transferDataset + " have the tutorials now.",
           "제대로 저장되지 않았습니다.");
}

// --- What all levels share

void DudeDadovEnvironmentInspector::DrawConstants()
{
    DrawDefaultInspector();
    if (Gui::Button("Save Const")) Report([&] { return target->Save(); }, "저장 완료", "제대로 저장되지 않았습니다.");
}

void DudeDadovEnvironmentInspector::DrawSounds()
{
    SoundSelector& sounds = SoundSelector::Instance();
    DrawFields(&sounds);
    for (SerializedSoundInfo& info : sounds.soundPairList)
        info.selected = std::clamp(info.selected, 0, std::max(0, int(info.adjustmentList.size()) - 1));
    if (Gui::Button("Save Sound")) Report([&] { return sounds.Save(); }, "저장 완료", "제대로 저장되지 않았습니다.");
}

}  // namespace quillow
