/*
 * Gathers the course of one play and sends it as a record of texts in a fixed order. The
 * constructor opens a session and starts the clock, the calls during play fill the course, and
 * FinishProcessWith joins start, course and end. SendLog does the writing for a live play and for
 * one read back from the preferences. The Describe methods give the keys under which such a play
 * is stored.
 */
#include "analytics/logs/ClearInfoLogger.h"

#include <fmt/format.h>

#include "analytics/logs/CoinwickLogger.h"
#include "engine/data/Preferences.h"
#include "foundation/Prefs.h"
#include "foundation/SimpleJsonConverter.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

constexpr size_t longestValue = 99;  // Characters; services cut what is longer.
constexpr const char* bundleVersion = "0";
constexpr const char *startKey = "ClearInfoMaker_SaveStartLogKey", *endKey = "ClearInfoMaker_SaveEndLogKey",
                     *courseKey = "ClearInfoLogger_SaveKey";

std::string MissionText(const PlayIn& start, const PlayOut& end)
{
    std::vector<std::string> parts;
    // Missions are paired by position, as far as both lists reach, with the name from the start:
    // "ice" with 20 to collect and 5 left becomes "ice_20_5".
    for (size_t i = 0; i < std::min(start.missions.size(), end.missions.size()); ++i)
        parts.push_back(
            fmt::format("{}_{}_{}", start.missions[i].name, start.missions[i].count, end.missions[i].count));
    return fmt::format("{}", fmt::join(parts, "/")).substr(0, longestValue);
}

void SendPieces(const char* logName, const std::string& text)
{
    std::vector<std::string> values{CoinwickStage::StageName()};
    // A text of 250 characters goes out as pieces of 99, 99 and 52 behind the stage name. An empty
    // one leaves the stage name alone.
    for (size_t i = 0; i < text.size(); i += longestValue) values.push_back(text.substr(i, longestValue));
    LogHelper::Log(logName, values);
}

void SendLog(const PlayIn& start, const ClearInfoLogger::Course& course, const PlayOut& end, const std::string& seconds)
{
    // All moves the player had. With 20 given, 5 earned and 3 left, 25 - 3 = 22 were used, and the
    // record says "20_5_22_3".
    const int moves = start.givenMove + course.earnMoveCount;
    // The values are known by their position alone, so one put in between would shift all that
    // follow. A first try has no earlier stars and says -1, as in "-1_3".
    std::vector<std::string> values{
        std::to_string(int(end.win)),
        seconds,
        CoinwickStage::StageName(),
        fmt::format("{}_{}", start.isFirstTry ? -1 : start.previousStar, end.star),
        end.narrowness,
        fmt::format("{}_{}_{}_{}", start.givenMove, course.earnMoveCount, moves - end.leftMove, end.leftMove),
        MissionText(start, end),
        std::to_string(end.continueCount),
        end.failReason,
        std::to_string(end.score),
        course.assetBundleVersion,
        course.dynamicDifficulty};
    const std::string used = fmt::format("{}", fmt::join(course.usedItems, "/"));
    const std::string inventory = fmt::format("{}", fmt::join(course.inventoryItems, "/"));
    // One list that is too long is enough to send both apart. The main record then ends with
    // "next" in place of the two lists and the empty text.
    const bool fits = std::max(used.size(), inventory.size()) <= longestValue;
    for (const std::string& last :
         fits ? std::vector{used, inventory, std::string()} : std::vector<std::string>{"next"})
        values.push_back(last);
    LogHelper::Log("Clearinfo", values);
    if (fits) return;
    SendPieces("Clearinfo_usedItems", used);
    SendPieces("Clearinfo_inventoryItems", inventory);
}

}  // namespace

void ClearMissionInfo::Describe(Fields& fields)
{
    fields("Name", name);
    fields("Count", count);
}

// The keys belong to the stored JSON and need not match the members: isFirstTry is found under
// "IsLastLv". A renamed key would no longer find its value in a play already stored.
void PlayIn::Describe(Fields& fields)
{
    fields("PreviousStar", previousStar);
    fields("IsLastLv", isFirstTry);
    fields("givenMove", givenMove);
    fields("PrevMissionInfo", missions);
}

void PlayOut::Describe(Fields& fields)
{
    // The enum passes through an int and back, so the same lines serve for writing, where win
    // stays as it was, and for reading, where it takes the number found.
    int number = int(win);
    fields("Win", number);
    win = WinInfo(number);
    fields("CurStar", star);
    fields("leftMove", leftMove);
    fields("CurMissionInfo", missions);
    fields("CntContinue", continueCount);
    fields("FailReason", failReason);
    fields("Narrowness", narrowness);
    fields("EndScore", score);
}

void ClearInfoLogger::Course::Describe(Fields& fields)
{
    fields("earnMoveCount", earnMoveCount);
    fields("assetBundleVersion", assetBundleVersion);
    fields("dynamicDifficulty", dynamicDifficulty);
    fields("stageName", stageName);
    fields("usedItems", usedItems);
    fields("inventoryItems", inventoryItems);
}

ClearInfoLogger::ClearInfoLogger(PlayIn start, const std::string& dynamicDifficulty)
    : start(std::move(start)),
      course{.assetBundleVersion = bundleVersion, .dynamicDifficulty = dynamicDifficulty}
{
    CoinwickStage::session = NewGuid();
    clock.WorkOn();
}

void ClearInfoLogger::OnContinue(int addedMoves)
{
    ++continueCount;
    course.earnMoveCount += addedMoves;
}

void ClearInfoLogger::AddInventoryItem(const std::string& itemId)
{
    // Until the wallet has set getItemCount, items are listed with 0.
    const int count = CoinwickLogger::getItemCount ? CoinwickLogger::getItemCount(itemId) : 0;
    course.inventoryItems.push_back(fmt::format("{}_{}", itemId, count));
}

void ClearInfoLogger::FinishProcessWith(PlayOut end)
{
    // Cleared before sending, so this record carries the plain stage name without the session.
    CoinwickStage::session.clear();
    // The logger's own count replaces whatever the caller put there.
    end.continueCount = continueCount;
    SendLog(start, course, end, clock.CalcTime());
}

void ClearInfoLogger::SendSavedPlay()
{
    if (Preferences::Has(startKey) && Preferences::Has(endKey) && Preferences::Has(courseKey)) {
        const auto start = SimpleJsonConverter::Deserialize<PlayIn>(StringPref(startKey).Get());
        const auto end = SimpleJsonConverter::Deserialize<PlayOut>(StringPref(endKey).Get());
        const auto course = SimpleJsonConverter::Deserialize<Course>(StringPref(courseKey).Get());
        if (start && end && course) {
            // SendLog takes the name from CoinwickStage, not from the course, so it has to be set
            // first. It stays set afterwards.
            CoinwickStage::SetStageName(course->stageName);
            // No clock ran for a stored play, so its time is told as "0.00".
            SendLog(*start, *course, *end, LogHelper::FormatSeconds(0));
        }
    }
    // Done outside the check, so that a play which cannot be read is dropped too and not tried
    // again at the next start.
    for (const char* key : {startKey, courseKey}) Preferences::Delete(key);
}

}  // namespace quillow
