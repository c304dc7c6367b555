/*
 * Sets and cancels the phone's notifications and keeps a record of them in the preferences. The
 * record is double: a JSON list with all details under one key, and for each alarm a preference of
 * its own that holds the phone's number for it. Register and Unregister load the list, tell the
 * device, then write both parts and flush. If the list can't be read, the numbers alone still
 * allow cancelling.
 */
#include "foundation/Alarm.h"

#include <algorithm>
#include <vector>

#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/DataText.h"
#include "foundation/Debugger.h"

namespace quillow {
namespace {

constexpr std::string_view listKey = "Alarm";
// Goes before the caller's key: the alarm "tea" has the preference "ALARM_tea".
const std::string keyPrefix = "ALARM_";
constexpr std::string_view universalForm = "yyyy-MM-ddTHH:mm:ssZ";

struct Entry {
    std::string key;  // Its preference holds the index.
    int index = 0;    // The phone's number for it.
    std::string title, msg;
    std::string date;  // In universal time.
    bool bigText = false;
    std::string pictureName, background;

    void Describe(Fields& fields)
    {
        fields("key", key);
        fields("index", index);
        fields("title", title);
        fields("msg", msg);
        fields("date", date);
        fields("bigText", bigText);
        fields("pictureName", pictureName);
        fields("background", background);
    }
};

// Of a damaged list, the phone's numbers still stand in the preferences of the keys.
std::vector<Entry> EntriesOfKeys()
{
    std::vector<Entry> entries;
    for (const std::string& key : Preferences::KeysFrom(keyPrefix)) {
        // Only key and index are filled in, which is all that Cancel and the search by key need.
        entries.emplace_back().key = key;
        entries.back().index = Preferences::GetInt(key);
    }
    return entries;
}

std::vector<Entry> Load()
{
    std::vector<Entry> entries;
    const std::string text = Preferences::GetText(listKey);
    Problems problems;
    // An empty text means that no list was saved, which is no error. What a failed read left in
    // `entries` is dropped for the entries of the keys.
    if (text.empty() || ReadData(text, std::string(listKey), entries, problems)) return entries;
    for (const std::string& problem : problems) LogError(problem);
    return EntriesOfKeys();
}

void Save(std::vector<Entry>& entries)
{
    Preferences::SetText(listKey, WriteJson(entries, JsonForm::Lean));
}

// The lowest number that no entry has: 0, 1 and 3 in use give 2, and an empty list gives 0.
int FreeIndex(const std::vector<Entry>& entries)
{
    int index = 0;
    while (std::ranges::find(entries, index, &Entry::index) != entries.end()) ++index;
    return index;
}

void Cancel(const std::vector<Entry>& entries, const std::string& operation)
{
    const auto refused = std::ranges::count_if(
        entries, [](const Entry& entry) { return !Device::Get().CancelNotification(entry.index); });
    if (refused > 0) LogInfo(operation + " failCnt : " + std::to_string(refused));
}

}  // namespace

void Alarm::Register(const std::string& key, const std::string& title, const std::string& message, DateTime alarmTime,
                     const AlarmStyle& style)
{
    // Hours with fractions, as the other Register takes them: 90 minutes ahead is 1.5.
    const std::chrono::duration<double, std::ratio<3600>> left =
        ToUniversalTime(alarmTime) - DeviceClock::UniversalNow();
    // Tested before anything is touched, so a time that is past or just now leaves the key's
    // earlier alarm standing.
    if (left.count() > 0) Register(key, title, message, left.count(), style);
}

void Alarm::Register(const std::string& key, const std::string& title, const std::string& message, double intervalHours,
                     const AlarmStyle& style)
{
    Debugger::Assert(!title.empty() && !message.empty());
    // Must come before Load, as it saves a shorter list of its own. It also frees the old index,
    // which the new alarm may then get.
    Unregister(key);

    std::vector<Entry> entries = Load();
    const DateTime universal = DeviceClock::UniversalNow() + SpanOfSeconds(intervalHours * 3600);
    const Entry entry{keyPrefix + key, FreeIndex(entries), title,           message, ToText(universal, universalForm),
                      style.bigText,   style.pictureName,  style.background};
    entries.push_back(entry);
    const std::chrono::system_clock::time_point time(universal.time_since_epoch());
    if (!Device::Get().Notify(entry.index, {title, message, time, style.isSoundEnabled, style.bigText,
                                            style.pictureName, style.background}))
        LogInfo("AlarmRegister Fail");
    Save(entries);
    // Unregister looks for this preference first, and without it would leave the alarm alone.
    Preferences::SetInt(entry.key, entry.index);
    Preferences::Flush();
}

void Alarm::Unregister(const std::string& key)
{
    const std::string indexKey = keyPrefix + key;
    if (!Preferences::Has(indexKey)) return;
    std::vector<Entry> entries = Load();
    const auto isOther = [&](const Entry& entry) { return entry.key != indexKey; };
    // Moves the key's entries to the end and leaves them whole, since Cancel still needs their
    // indices before they are erased. The others keep their order.
    const auto ended = std::stable_partition(entries.begin(), entries.end(), isOther);
    Cancel({ended, entries.end()}, "AlarmUnregister");
    entries.erase(ended, entries.end());
    Save(entries);
    Preferences::Delete(indexKey);
    Preferences::Flush();
}

void Alarm::AllUnregister()
{
    std::vector<Entry> entries = Load();
    // Comes before the keys are deleted, because with a damaged list Load gets the indices from
    // them.
    Cancel(entries, "AllUnregister");
    for (const std::string& key : Preferences::KeysFrom(keyPrefix)) Preferences::Delete(key);
    entries.clear();
    Save(entries);
}

}  // namespace quillow
