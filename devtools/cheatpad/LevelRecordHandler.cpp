/*
 * Shows the saved record of the current level on the cheat pad and writes changes back to it.
 * SetUpData copies from the level into the controls, and the actions end with it, so that the
 * fields show again what is stored. Selecting changes which level is current; the other two
 * actions change records, save them level by level and then flush the preferences once.
 */
#include <fmt/format.h>

#include "devtools/cheatpad/CheatPadView.h"
#include "engine/data/Preferences.h"
#include "engine/scene/Node.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "foundation/Root.h"
#include "foundation/TextExtension.h"
#include "play_page/ItemBar.h"

namespace quillow {
namespace {

// Compares whole values, not bits: 3 gives NONE, though 1 and 2 have names.
const char* NameOfBoosters(int recommended)
{
    return recommended == 1 ? "ColnRow" : recommended == 2 ? "Bomb" : recommended == 4 ? "Pen" : "NONE";
}

// Shows what is saved of the current level, and changes it.
class LevelRecordHandler : public CheatPadView {
    bool IsOffered() const override { return Root::Data() && Root::Data()->currentLevel; }

    void Describe(Fields& fields) override
    {
        fields("levelNumber", levelNumber);
        fields("facts", facts);
        fields("locked", locked);
        fields("isShowTutorial", isShowTutorial);
        fields("isClear", isClear);
        fields("bestScore", bestScore);
        fields.Action("SelectLevel", [this] { SelectLevel(); });
        fields.Action("UpdateLevel", [this] { UpdateLevel(); });
        fields.Action("SetLaterLevelUnclear", [this] { SetLaterLevelUnclear(); });
    }

    void Enabled() override { SetUpData(); }

    void SetUpData()
    {
        LevelData& level = *Root::Data()->currentLevel;
        const LevelRecord& record = level.Record();
        levelNumber->SetText(std::to_string(level.stage + 1));
        facts->text = fmt::format("{} moves, {}, {}", level.touchLimit, level.isHardLevel ? "hard" : "normal",
                                  NameOfBoosters(level.recommendBooster));
        locked->SetOn(record.locked);
        isShowTutorial->SetOn(record.isShowTutorial);
        isClear->SetOn(record.isClear);
        bestScore->SetText(std::to_string(record.bestScore));
    }

    // Of the number in the field. Past the last level when there is none of that number.
    size_t LevelIndex() const { return size_t(ReadInt(levelNumber->Text()).value_or(0)) - 1; }

    void SelectLevel()
    {
        DataRoot& data = *Root::Data();
        const size_t index = LevelIndex();
        // Number 12 is index 11. For 0 or unreadable text the subtraction wraps round to the
        // largest size_t, which fails this test; the current level then stays, and SetUpData puts
        // its number back into the field.
        if (index < data.levelData.size()) data.currentLevel = &data.levelData[index];
        SetUpData();
    }

    void UpdateLevel()
    {
        // Goes to the current level, whatever number has been typed since: another level must be
        // selected first.
        LevelData& level = *Root::Data()->currentLevel;
        LevelRecord& record = level.Record();
        record.locked = locked->IsOn();
        record.isShowTutorial = isShowTutorial->IsOn();
        record.isClear = isClear->IsOn();
        // Text that is no number leaves the score as it was.
        record.bestScore = ReadInt(bestScore->Text()).value_or(record.bestScore);
        level.SaveContext();
        Preferences::Flush();
        SetUpData();
    }

    // As if the player had never come so far.
    void SetLaterLevelUnclear()
    {
        DataRoot& data = *Root::Data();
        const size_t first = LevelIndex();
        // A number without a level ends it here, before a record or the item bar is touched.
        if (first >= data.levelData.size()) return;
        // Begins with the level in the field itself: with 5 typed and 8 levels, numbers 5 to 8 are
        // locked.
        for (size_t i = first; i < data.levelData.size(); ++i) {
            LevelRecord& record = data.levelData[i].Record();
            record.isClear = record.isShowTutorial = false;
            record.locked = true;
            data.levelData[i].SaveContext();
        }
        // Gets the level's number, not its index.
        ItemBar::SetUnlocked(data, int(first) + 1, false);
        Preferences::Flush();
        SetUpData();
    }

    InputField* levelNumber = nullptr;
    Label* facts = nullptr;
    Toggle* locked = nullptr;
    Toggle* isShowTutorial = nullptr;
    Toggle* isClear = nullptr;
    InputField* bestScore = nullptr;
};

const Registered<LevelRecordHandler> registered("LevelRecordHandler");

}  // namespace
}  // namespace quillow
