/*
 * Finds sprites by name in a text list that is read once, at the first question. `ReadAtlas` goes
 * through the list line by line, and `ReadLine` makes a page or a sprite of each. Sprites of one
 * page share its texture, whose pixels are not read yet at that point. `Sprites::Get` asks for
 * them ahead, and gives a placeholder for a name that the list lacks.
 */
#include "engine/draw/Sprites.h"

#include <map>
#include <span>
#include <sstream>

#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

using Names = std::map<std::string, SpriteRef, std::less<>>;

struct Atlas {
    std::vector<std::shared_ptr<Texture>> pages;  // Null for one that the list tells wrongly.
    size_t playPageCount = 0;                     // The first ones hold what is seen in play.
    Names sprites;
};

constexpr const char* listName = "sprites/sprites.txt";
constexpr float longestSide = 4096;  // Pixels: larger textures are too much for many phones.

// Kept apart from the atlas, so `Has` still denies these names. One entry for each missing name
// keeps the error from being logged again.
Names placeholders;

// A loud square that stands for what is missing.
SpriteRef MakePlaceholder(std::string_view name)
{
    static const auto texture = [] {
        auto made = std::make_shared<Texture>(1, 1);
        made->Fill({1, 0, 1, 1});
        return made;
    }();
    Sprite sprite;
    sprite.name = name;
    sprite.texture = texture;
    // One cell in size, so it measures 1 in the world.
    sprite.size = {Sprite::unitsPerCell, Sprite::unitsPerCell};
    return std::make_shared<Sprite>(std::move(sprite));
}

std::shared_ptr<Texture> OpenFile(const std::string& name, Vector2 size, int levelCount)
{
    return std::make_shared<Texture>(PictureFile{"sprites/" + name, int(size.x), int(size.y), levelCount});
}

bool IsSound(Vector2 size)
{
    return size.x >= 1 && size.y >= 1 && size.x <= longestSide && size.y <= longestSide;
}

// What stands in the list is told at the top of art/atlas.py.
bool ReadLine(std::istream& words, float unitsPerPixel, Atlas& atlas)
{
    Sprite sprite;
    std::string page;
    Vector2 corner, size;
    words >> sprite.name;
    // The word is taken, so no sprite can have this name.
    if (sprite.name == "page") {
        const bool isPage = words >> size.x >> size.y && IsSound(size);
        const std::string name = "sprites_" + std::to_string(atlas.pages.size());
        // A wrong page still takes up its number. Without the null, the sprites of later pages
        // would show the wrong texture.
        atlas.pages.push_back(isPage ? OpenFile(name, size, 4) : nullptr);
        return isPage;
    }
    if (!(words >> page >> corner.x >> corner.y >> size.x >> size.y) || !IsSound(size)) return false;
    if (page == "own" || page == "repeating") {
        sprite.texture = OpenFile(sprite.name, size, page == "own" ? 2 : 1);
        // Must be set before the texture goes to the graphics card, since the wrapping is read
        // just then.
        if (page == "repeating") sprite.texture->wrap = Texture::Wrap::Repeat;
    } else {
        const size_t number = std::strtoul(page.c_str(), nullptr, 10);
        // A page has to stand in the list above the sprites that use it.
        if (number >= atlas.pages.size() || !atlas.pages[number]) return false;
        sprite.texture = atlas.pages[number];
    }
    Border& border = sprite.border;
    // Borders may be left out and then stay 0. With 256 pixels to a cell a pixel is half a unit,
    // so a border of 20 pixels becomes 10.
    if (words >> border.left >> border.top >> border.right >> border.bottom)
        for (float* side : {&border.left, &border.top, &border.right, &border.bottom}) *side *= unitsPerPixel;
    const Vector2 perPixel{1.0f / sprite.texture->Width(), 1.0f / sprite.texture->Height()};
    sprite.size = size * unitsPerPixel;
    // The corner counts in pixels of the page: 512 on a page 2048 wide gives 0.25.
    sprite.uvMin = corner * perPixel;
    sprite.uvMax = (corner + size) * perPixel;
    const Rectangle whole{{0, 0}, {1, 1}};
    if (!whole.Contains(sprite.uvMin) || !whole.Contains(sprite.uvMax)) return false;
    // Copied first, because the sprite is moved away before the key is used. When a name comes
    // twice, the later line wins.
    std::string name = sprite.name;
    atlas.sprites[std::move(name)] = std::make_shared<Sprite>(std::move(sprite));
    return true;
}

// Pictures themselves are read when they are drawn, or ahead.
Atlas ReadAtlas()
{
    std::istringstream file(Resources::Read(listName));
    std::string word, line;
    float pixelsPerCell = 0;
    Atlas atlas;
    // The first line holds the word "cell", the pixels of a cell and the number of pages for play.
    // Without it the atlas stays empty and each name gets a placeholder. The pixels are divided by
    // later, so they must be above zero.
    if (!(file >> word >> pixelsPerCell >> atlas.playPageCount) || word != "cell" || pixelsPerCell <= 0) {
        LogError(std::string(listName) + " is no list of sprites");
        return atlas;
    }
    // Drops the rest of the first line, so the count of lines in the log starts rightly at 2.
    std::getline(file, line);
    for (int number = 2; std::getline(file, line); ++number)
        if (std::istringstream words(line); !ReadLine(words, Sprite::unitsPerCell / pixelsPerCell, atlas))
            LogError(std::string(listName) + ":" + std::to_string(number) + ": no sprite: " + line);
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
    // Taken before the texture is moved away. A pixel is one unit here, so 200 pixels at 100 units
    // measure 2 in the world.
    sprite.size = {float(texture->Width()), float(texture->Height())};
    sprite.texture = std::move(texture);
    sprite.unitsPerWorldUnit = unitsPerWorldUnit;
    return std::make_shared<Sprite>(std::move(sprite));
}

bool Sprites::Has(std::string_view name)
{
    return GetAtlas().sprites.contains(name);
}

void Sprites::ReadForPlay()
{
    const Atlas& atlas = GetAtlas();
    // The list may promise more pages for play than it holds.
    for (const auto& page : std::span(atlas.pages.begin(), std::min(atlas.playPageCount, atlas.pages.size())))
        if (page) page->ReadAhead();
}

SpriteRef Sprites::Get(std::string_view name)
{
    if (name.empty()) return nullptr;
    const Names& sprites = GetAtlas().sprites;
    if (const auto found = sprites.find(name); found != sprites.end()) {
        found->second->texture->ReadAhead();
        return found->second;
    }
    // A new entry is null, which tells that this name was not logged yet.
    SpriteRef& placeholder = placeholders[std::string(name)];
    if (!placeholder) {
        LogError("There is no sprite named " + std::string(name));
        placeholder = MakePlaceholder(name);
    }
    return placeholder;
}

void DescribeSprite(Fields& fields, const char* field, SpriteRef& sprite)
{
    const std::string before = sprite ? sprite->name : std::string();
    std::string name = before;
    fields(field, name);
    // Only a changed name leads to a lookup. A sprite made in code, which has no name in the list,
    // thus survives being described.
    if (name != before) sprite = Sprites::Get(name);
}

}  // namespace quillow
