#include "engine/draw/Sprites.h"

#include <map>
#include <sstream>

#include "engine/data/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

using Names = std::map<std::string, SpriteRef, std::less<>>;

using Pages = std::map<int, std::shared_ptr<Texture>>;

struct Atlas {
    Pages pages;  // The first holds what is seen in play. None where one is damaged.
    Names sprites;
};

constexpr const char* listName = "sprites/sprites.txt";

Names singles, repeating;  // Pictures with a file of their own, and placeholders; those that repeat.
bool readsAhead = false;

// A picture as large as the screen has a file of its own.
SpriteRef LoadSingle(const std::string& name)
{
    const std::string file = "sprites/" + name + ".png";
    const auto texture = Resources::Has(file) ? Texture::Load(file) : nullptr;
    if (!texture) return nullptr;
    if (readsAhead) texture->ReadAhead();
    auto sprite = std::make_shared<Sprite>(*Sprite::Of(texture));
    sprite->name = name;
    return sprite;
}

// Stands for what is missing.
const std::shared_ptr<Texture>& LoudTexture()
{
    static const auto texture = [] {
        auto made = std::make_shared<Texture>(1, 1);
        made->Fill({1, 0, 1, 1});
        return made;
    }();
    return texture;
}

SpriteRef MakePlaceholder(std::string_view name)
{
    Sprite sprite;
    sprite.name = name;
    sprite.texture = LoudTexture();
    sprite.size = {Sprite::unitsPerCell, Sprite::unitsPerCell};
    return std::make_shared<Sprite>(std::move(sprite));
}

// One that is missing or damaged is told once, however many pictures stand on it.
const std::shared_ptr<Texture>& FindPage(Pages& pages, int number)
{
    const auto [found, isNew] = pages.try_emplace(number);
    if (isNew) found->second = Texture::Load("sprites/sprites_" + std::to_string(number) + ".png");
    return found->second ? found->second : LoudTexture();
}

// name page x y width height [left top right bottom], in pixels of the page.
SpriteRef ReadLine(const std::string& line, float unitsPerPixel, Pages& pages)
{
    std::istringstream words(line);
    Sprite sprite;
    int page;
    Vector2 corner, size;
    if (!(words >> sprite.name >> page >> corner.x >> corner.y >> size.x >> size.y)) return nullptr;
    Border& border = sprite.border;
    if (words >> border.left >> border.top >> border.right >> border.bottom)
        for (float* side : {&border.left, &border.top, &border.right, &border.bottom}) *side *= unitsPerPixel;
    sprite.size = size * unitsPerPixel;
    sprite.texture = FindPage(pages, page);
    if (sprite.texture != LoudTexture()) {
        const Vector2 perPixel{1.0f / sprite.texture->Width(), 1.0f / sprite.texture->Height()};
        sprite.uvMin = corner * perPixel;
        sprite.uvMax = (corner + size) * perPixel;
    }
    const Rectangle whole{{0, 0}, {1, 1}};
    if (!whole.Contains(sprite.uvMin) || !whole.Contains(sprite.uvMax)) return nullptr;
    return std::make_shared<Sprite>(std::move(sprite));
}

// The pages are read when something on them is drawn, or ahead.
Atlas ReadAtlas()
{
    std::istringstream file(Resources::Read(listName));
    std::string word, line;
    float pixelsPerCell = 0;
    Atlas atlas;
    if (!(file >> word >> pixelsPerCell) || word != "cell" || pixelsPerCell <= 0) {
        LogError(std::string(listName) + " is no list of sprites");
        return atlas;
    }
    std::getline(file, line);

    for (int number = 2; std::getline(file, line); ++number) {
        if (SpriteRef sprite = ReadLine(line, Sprite::unitsPerCell / pixelsPerCell, atlas.pages))
            atlas.sprites[sprite->name] = std::move(sprite);
        else
            LogError(std::string(listName) + ":" + std::to_string(number) + ": no sprite: " + line);
    }
    return atlas;
}

const Atlas& GetAtlas()
{
    static const Atlas atlas = ReadAtlas();
    return atlas;
}

}  // namespace

SpriteRef Sprite::Of(std::shared_ptr<Texture> texture, float unitsPerWorldUnit)
{
    Sprite sprite;
    sprite.size = {float(texture->Width()), float(texture->Height())};
    sprite.texture = std::move(texture);
    sprite.unitsPerWorldUnit = unitsPerWorldUnit;
    return std::make_shared<Sprite>(std::move(sprite));
}

bool Sprites::Has(std::string_view name)
{
    return GetAtlas().sprites.contains(name) || Resources::Has("sprites/" + std::string(name) + ".png");
}

void Sprites::ReadAhead()
{
    readsAhead = true;
    const auto& pages = GetAtlas().pages;
    if (!pages.empty() && pages.begin()->second) pages.begin()->second->ReadAhead();
}

void Sprites::PrepareRest()
{
    for (const auto& [number, page] : GetAtlas().pages)
        if (page && !page->PrepareAhead()) return;
}

SpriteRef Sprites::Get(std::string_view name)
{
    if (name.empty()) return nullptr;
    const Names& sprites = GetAtlas().sprites;
    if (const auto found = sprites.find(name); found != sprites.end()) return found->second;
    SpriteRef& single = singles[std::string(name)];
    if (!single) single = LoadSingle(std::string(name));
    if (!single) {
        LogError("There is no sprite named " + std::string(name));
        single = MakePlaceholder(name);
    }
    return single;
}

SpriteRef Sprites::GetRepeating(std::string_view name)
{
    if (const auto found = repeating.find(name); found != repeating.end()) return found->second;
    const SpriteRef original = Get(name);
    if (!original) return nullptr;
    const Texture& page = *original->texture;
    const Vector2 pageSize{float(page.Width()), float(page.Height())};
    const Vector2 corner = original->uvMin * pageSize, size = (original->uvMax - original->uvMin) * pageSize;
    auto copy = std::make_shared<Sprite>(*original);
    copy->texture = page.CopyBlock(int(corner.x + 0.5f), int(pageSize.y - corner.y - size.y + 0.5f), int(size.x + 0.5f),
                                   int(size.y + 0.5f));
    copy->texture->wrap = Texture::Wrap::Repeat;
    copy->uvMin = {0, 0};
    copy->uvMax = {1, 1};
    return repeating[std::string(name)] = copy;
}

void DescribeSprite(Fields& fields, const char* field, SpriteRef& sprite)
{
    const std::string before = sprite ? sprite->name : std::string();
    std::string name = before;
    fields(field, name);
    if (name != before) sprite = Sprites::Get(name);
}

}  // namespace quillow
