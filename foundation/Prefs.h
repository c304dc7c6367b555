// Typed preferences: a feature names the key once and then reads and writes values.
#pragma once
#include <map>
#include <string>

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "foundation/DateTime.h"
#include "foundation/SimpleJsonConverter.h"

namespace quillow {

// For int, float and std::string.
template <class T>
class Pref {
public:
    explicit Pref(std::string key, T defaultValue = {}) : key(std::move(key)), defaultValue(std::move(defaultValue)) {}
    T Get() const { return Get(defaultValue); }
    T Get(const T& defaultValue) const
    {
        if constexpr (std::is_same_v<T, int>) return Preferences::GetInt(key, defaultValue);
        if constexpr (std::is_same_v<T, float>) return Preferences::GetFloat(key, defaultValue);
        if constexpr (std::is_same_v<T, std::string>) return Preferences::GetText(key, defaultValue);
    }
    void Set(const T& value) const
    {
        if constexpr (std::is_same_v<T, int>) Preferences::SetInt(key, value);
        if constexpr (std::is_same_v<T, float>) Preferences::SetFloat(key, value);
        if constexpr (std::is_same_v<T, std::string>) Preferences::SetText(key, value);
    }
    // Safe on disk at once; what is only set is with the next flush.
    void Save(const T& value) const
    {
        Set(value);
        Preferences::Flush();
    }
    const std::string& Name() const { return key; }
    bool IsSet() const { return Preferences::Has(key); }
    void Delete() const { Preferences::Delete(key); }

private:
    std::string key;
    T defaultValue;
};
using IntPref = Pref<int>;
using FloatPref = Pref<float>;
using StringPref = Pref<std::string>;

// The only kind whose Set saves at once.
class BoolPref {
public:
    explicit BoolPref(std::string key) : number(std::move(key)) {}
    bool Get(bool defaultValue) const { return number.Get(defaultValue) == 1; }
    void Set(bool value) const { number.Save(value); }

private:
    IntPref number;
};

// A date, stored as a text without fraction of a second.
template <class Text>
class DatePref {
public:
    DatePref(std::string key, DateTime defaultValue) : text(std::move(key)), defaultValue(defaultValue) {}
    DateTime Get() const { return ReadDate(text.Get("")).value_or(defaultValue); }
    void Set(DateTime date) const { text.Set(ToText(date)); }
    void SetNow() const { Set(DeviceClock::LocalNow()); }

private:
    Text text;
    DateTime defaultValue;  // Also for a text that is no date.
};
using DateTimePref = DatePref<StringPref>;

// A group of values: a described object, stored as JSON. What was read or written stays known: the store is asked once.
template <class T>
class JsonPref {
public:
    explicit JsonPref(std::string key) : text(std::move(key)) {}
    T Get(const T& defaultValue)
    {
        if (const std::string stored = cache ? "" : text.Get(); !stored.empty())
            cache = SimpleJsonConverter::Deserialize<T>(stored);
        return cache.value_or(defaultValue);
    }
    void Set(const T& value)
    {
        cache = value;
        text.Set(SimpleJsonConverter::Serialize(*cache));
    }

private:
    StringPref text;
    std::optional<T> cache;
};

// --- Kinds with a memory of their own, for old callers: preferences are in memory anyway, and these miss what others
// write under the same keys.

// Keeps what was read or written until it is cleared.
class PrefCacher {
public:
    template <class T>
    static T Get(const std::string& key, const T& defaultValue)
    {
        const auto found = cached<T>.find(key);
        return found != cached<T>.end() ? found->second : cached<T>[key] = Pref<T>(key).Get(defaultValue);
    }
    template <class T>
    static void Set(const std::string& key, const T& value)
    {
        cached<T>[key] = value;
        Pref<T>(key).Set(value);
    }
    static void Clear()
    {
        cached<int>.clear();
        cached<float>.clear();
        cached<std::string>.clear();
    }

private:
    template <class T>
    static inline std::map<std::string, T> cached;
    static inline const AtReset reset{Clear};
};

template <class T>
class CachedPref {
public:
    explicit CachedPref(std::string key) : key(std::move(key)) {}
    T Get(const T& defaultValue) const { return PrefCacher::Get(key, defaultValue); }
    void Set(const T& value) const { PrefCacher::Set(key, value); }

private:
    std::string key;
};
using CachedIntPref = CachedPref<int>;
using CachedFloatPref = CachedPref<float>;
using CachedStringPref = CachedPref<std::string>;

using CachedDateTimePref = DatePref<CachedStringPref>;

}  // namespace quillow
