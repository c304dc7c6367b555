// Described objects as compact JSON and back, for what is sent and stored. Data files are read by `Resources::Load`.
#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "foundation/ColoredDebug.h"
#include "foundation/DataText.h"

namespace quillow {

// Between texts and visits to an object's fields.
class ISimpleJsonSerializer {
public:
    using Visit = std::function<void(Fields&)>;

    virtual ~ISimpleJsonSerializer() = default;
    virtual std::string Serialize(const Visit& visit) = 0;
    virtual Problems Deserialize(const std::string& text, const Visit& visit) = 0;
};

class LibrarySimpleJsonSerializer : public ISimpleJsonSerializer {
public:
    std::string Serialize(const Visit& visit) override
    {
        JsonWriter writer(JsonForm::Compact);
        visit(writer);
        return writer.Take();
    }
    Problems Deserialize(const std::string& text, const Visit& visit) override
    {
        Problems problems;
        ReadDataFields(text, "JSON", visit, problems, {});
        return problems;
    }
};

class SimpleJsonConverter {
public:
    static inline std::unique_ptr<ISimpleJsonSerializer> serializer = std::make_unique<LibrarySimpleJsonSerializer>();

    template <class T>
    static std::string Serialize(T& object)
    {
        return serializer->Serialize([&](Fields& fields) { fields("", object); });
    }
    // None, with a log line for each fault, when the text does not fit.
    template <class T>
    static std::optional<T> Deserialize(const std::string& text)
    {
        std::optional<T> object(std::in_place);
        const Problems problems = serializer->Deserialize(text, [&](Fields& fields) { fields("", *object); });
        for (const std::string& problem : problems) LogError(problem);
        if (!problems.empty()) object.reset();
        return object;
    }
};

// One object from a text of the resources, or another where there is none.
template <class T>
struct JsonTextAssetLoader {
    std::string path;
    T defaultInstance;

    bool TryLoad(T& result) const
    {
        result = defaultInstance;
        if (!Resources::Has(path)) return false;
        const std::string text = Resources::Read(path);
        auto loaded = SimpleJsonConverter::Deserialize<T>(text);
        if (loaded)
            result = std::move(*loaded);
        else
            ColoredDebug::Log("Json 전환에 실패했습니다. Not readable: " + text, DebugColor::Red);
        return loaded.has_value();
    }

    // The resources of a built game stay as they are.
    void Save(const T&) const
    {
        ColoredDebug::Log("저장은 에디터에서만 가능합니다. 호출을 확인해 주세요. Only the editor saves: " + path,
                          DebugColor::Red);
    }
};

}  // namespace quillow
