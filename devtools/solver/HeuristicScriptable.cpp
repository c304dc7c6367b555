/*
 * Selects the weights for a level and carries the settings to and from a JSON file among the
 * project's assets, with a log line only when that succeeds.
 */
#include "devtools/solver/HeuristicScriptable.h"

#include "foundation/Debugger.h"

namespace quillow {

std::filesystem::path HeuristicScriptable::SettingFile()
{
    const std::filesystem::path assets = MobileStorage::GetAssetFolder();
    return assets.empty() ? assets : assets / "Data/ClearInfo/heuristicSettion.txt";
}

void HeuristicScriptable::Describe(Fields& fields)
{
    fields("type", type);
    fields("isCurrentTypePlay", isCurrentTypePlay);
    fields("isCurrentLevelPlay", isCurrentLevelPlay);
    fields("firstLevel", firstLevel);
    fields("lastLevel", lastLevel);
    fields("timeScale", timeScale);
    fields("heuristicChoice", heuristicChoice);
}

const HeuristicChoice& HeuristicScriptable::ChoiceFor(int hueristicType) const
{
    // Static, because the caller gets a reference that must outlive this call.
    static const HeuristicChoice usual;
    // A negative type becomes a huge index here, so the one comparison below catches both ends and
    // gives the usual weights.
    const auto index = size_t(isCurrentTypePlay ? type : hueristicType);
    return index < heuristicChoice.size() ? heuristicChoice[index] : usual;
}

void HeuristicScriptable::SaveData()
{
    if (ReplaceFile(SettingFile(), WriteJson(*this, JsonForm::Compact)))
        Debugger::Log("SaveSetting : " + SettingFile().string());
}

void HeuristicScriptable::LoadData()
{
    if (std::filesystem::exists(SettingFile()) && LoadAndOverwrite(SettingFile()))
        Debugger::Log("LoadSetting : " + SettingFile().string());
}

}  // namespace quillow
