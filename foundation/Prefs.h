// Typed preferences: a feature names the key once and then reads and writes values.
#pragma once
#include <map>
#include <string>

#include "engine/data/Preferences.h"
#include "foundation/DateTime.h"
#include "foundation/SimpleJsonConverter.h"

namespace quillow {

namespace detail {

inline int ReadPref(const std::string& key, int fallback)
{
    return Preferences::GetInt(key, fallback);
}
inline float ReadPref(const std::string& key, float fallback)
{
    return Preferences::GetFloat(key, fallback);
}
inline std::string ReadPref(const std::string& key, const std::string& fallback)
{
    return Preferences::GetText(key, fallback);
}
inline void WritePref(const std::string& key, int value)
{
    Preferences::SetInt(key, value);
}
inline void WritePref(const std::string& key, float value)
{
    Preferences::SetFloat(key, value);
}
inline void WritePref(const std::string& key, const std::string& value)
{
    Preferences::SetText(key, value);
}

}  // namespace detail

template <class T>
class Pref {
public:
    explicit Pref(std::string key) : key(std::move(key)) {}
    T Get(const T& defaultValue) const { return detail::ReadPref(key, defaultValue); }
    void Set(const T& value) const { detail::WritePref(key, value); }

private:
    std::string key;
};
using IntPref = Pref<int>;
using FloatPref = Pref<float>;
using StringPref = Pref<std::string>;

// The only kind that is safe on disk at once.
class BoolPref {
public:
    explicit BoolPref(std::string key) : number(std::move(key)) {}
    bool Get(bool defaultValue) const { return number.Get(defaultValue) == 1; }
    void Set(bool value) const
    {
        number.Set(value);
        Preferences::Flush();
    }

private:
    IntPref number;
};

// Keeps what was read or written until it is cleared: what others write under the same keys meanwhile is not seen.
class PrefCacher {
public:
    template <class T>
    static T Get(const std::string& key, const T& defaultValue)
    {
        const auto found = cached<T>.find(key);
        return found != cached<T>.end() ? found->second : cached<T>[key] = detail::ReadPref(key, defaultValue);
    }
    template <class T>
    static void Set(const std::string& key, const T& value)
    {
        cached<T>[key] = value;
        detail::WritePref(key, value);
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
using CachedDateTimePref = DatePref<CachedStringPref>;

// A described object, stored as JSON. It is read once; later only writes through this preference are seen.
template <class T>
class JsonPref {
public:
    explicit JsonPref(std::string key) : text(std::move(key)) {}
    T Get(const T& defaultValue)
    {
        const std::string stored = cache ? "" : text.Get("");
        if (!stored.empty()) cache = SimpleJsonConverter::Deserialize<T>(stored);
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

}  // namespace quillow
