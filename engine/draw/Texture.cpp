/*
 * Keeps pixels in memory, on the graphics card or both, and brings them over when `Id` is asked
 * for. Textures made in code own their bytes and send the rows that changed. Those of files are
 * read on demand; with the `PictureReader` on, one with several levels is first shown from its
 * smaller ones, while `TakeRows` adds the largest bit by bit. `held` lists the files' textures on
 * the card, from which `MakeRoom` drops those undrawn for longest. None of this is locked, and
 * what touches the card needs the current OpenGL context.
 */
#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <stb_image_write.h>

#include <cassert>
#include <utility>

#include "engine/data/SafeFile.h"
#include "engine/device/Screen.h"
#include "engine/draw/PictureReader.h"
#include "engine/scene/GameLoop.h"

namespace quillow {
namespace {

// Of the pictures of files; beside them the letters and the still picture of a large screen need some 20 MB.
constexpr size_t mostBytes = 66'000'000;
constexpr int grace = 3600;     // Frames in which one that was made ready may come to be drawn.
constexpr int stepsUnseen = 4;  // As many as ever pass between two pictures: what is seen stays.

unsigned lastVersion = 0;
// Plain pointers, so a texture must take itself out before it dies, which `LetGo` does.
std::vector<const Texture*> held;  // Those of files that the graphics card has.

// Clear pixels take no colour with them, so scaled edges stay clean.
void Premultiply(uint8_t* pixels, size_t byteCount)
{
    for (size_t i = 0; i < byteCount; i += 4) {
        // Stretches 0 to 255 over 16 bits, so a shift can stand for the division. Colour 200 at
        // alpha 128 becomes 100.
        const unsigned alpha = pixels[i + 3] * 257u;  // 65535 is whole.
        for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t((pixels[c] * alpha + 32768) >> 16);
    }
}

// Undoes `Premultiply` as far as rounding lets it: 100 at alpha 128 comes back as 199, not 200.
// Clear pixels have no colour to bring back and stay as they are.
void DivideByAlpha(std::vector<uint8_t>& pixels)
{
    for (size_t i = 0; i < pixels.size(); i += 4)
        if (const unsigned alpha = pixels[i + 3])
            for (size_t c = i; c < i + 3; ++c)
                pixels[c] = uint8_t(std::min(255u, (pixels[c] * 255u + alpha / 2) / alpha));
}

}  // namespace

Texture::Texture(int width, int height, Format format, int levelCount)
    : width(width),
      height(height),
      levelCount(levelCount),
      format(format),
      bytes(ByteCount())
{
}

Texture::Texture(PictureFile file)
    : width(file.width),
      height(file.height),
      levelCount(file.levelCount),
      file(std::move(file))
{
}

Texture::~Texture()
{
    // The reader may still have been asked for this texture and must not come back to it.
    if (!file.resource.empty()) PictureReader::Forget(*this);
    LetGo();
}

std::vector<uint8_t>& Texture::Bytes() const
{
    if (bytes.empty() && !file.resource.empty()) {
        const PictureFile::Pixels levels = file.Read(0);
        const uint8_t* largest = levels.get() + file.StartOf(0);
        bytes.assign(largest, largest + ByteCount());
        // Files hold colours already multiplied by alpha, but `Bytes` promises them plain.
        DivideByAlpha(bytes);
    }
    return bytes;
}

Color Texture::GetPixel(int x, int y) const
{
    // The point must lie inside the texture; nothing checks it here.
    const uint8_t* pixel = &Bytes()[Offset(x, y)];
    if (format == Format::Alpha) return {1, 1, 1, pixel[0] / 255.0f};
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetPixel(int x, int y, Color color)
{
    uint8_t* pixel = &Bytes()[Offset(x, y)];
    if (format == Format::Color) {
        *pixel++ = ToByte(color.r);
        *pixel++ = ToByte(color.g);
        *pixel++ = ToByte(color.b);
    }
    *pixel = ToByte(color.a);
    Changed();
}

void Texture::Fill(Color color)
{
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) SetPixel(x, y, color);
}

std::shared_ptr<Texture> Texture::CopyBlock(int x, int y, int blockWidth, int blockHeight) const
{
    const auto block = std::make_shared<Texture>(blockWidth, blockHeight, format);
    // Goes row by row, because the rows of the source are longer than those of the block.
    for (int row = 0; row < blockHeight; ++row)
        std::copy_n(&Bytes()[Offset(x, y + row)], size_t(blockWidth) * BytesPerPixel(),
                    &block->bytes[block->Offset(0, row)]);
    return block;
}

bool Texture::SavePng(const std::string& path) const
{
    std::string file;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), size_t(size));
    };
    const int channels = BytesPerPixel();
    return stbi_write_png_to_func(append, &file, width, height, channels, Bytes().data(), width * channels) &&
           ReplaceFile(path, file);
}

bool Texture::IsOnCard() const
{
    // A new window has another number, which makes the ids of the old one void without visiting
    // each texture.
    return context == Screen::contextNumber;
}

unsigned Texture::Id() const
{
    // For a texture made in code this marks all rows as changed, so it must come before the next
    // check, which sends them.
    if (!IsOnCard()) Upload();
    if (firstChanged < endChanged) UploadChangedRows();
    lastFrame = GameLoop::FrameCount();
    return id;
}

void Texture::ChangedRows(int first, int end) const
{
    assert(file.resource.empty());
    const bool hadChanges = firstChanged < endChanged;
    // Keeps one range around all changes: rows 2 to 4 and then 10 to 12 become 2 to 12.
    firstChanged = hadChanges ? std::min(firstChanged, first) : first;
    endChanged = hadChanges ? std::max(endChanged, end) : end;
}

void Texture::UploadChangedRows() const
{
    const size_t rowSize = size_t(width) * BytesPerPixel();
    const auto from = Bytes().begin() + firstChanged * rowSize, to = Bytes().begin() + endChanged * rowSize;
    // A copy, so that multiplying by alpha leaves the plain colours in `bytes` alone.
    std::vector<uint8_t> rows(from, to);
    const bool isColor = format == Format::Color;
    if (isColor) Premultiply(rows.data(), rows.size());
    glBindTexture(GL_TEXTURE_2D, id);
    // Rows are packed tightly, and those of one byte a pixel need not be a multiple of 4 long.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstChanged, width, endChanged - firstChanged, isColor ? GL_RGBA : GL_RED,
                    GL_UNSIGNED_BYTE, rows.data());
    if (levelCount > 1) glGenerateMipmap(GL_TEXTURE_2D);
    firstChanged = endChanged = 0;
    version = ++lastVersion;
}

void Texture::Upload() const
{
    // Comes before `MakeOnCard` puts this texture into `held`; otherwise its size would count
    // twice.
    if (!file.resource.empty()) MakeRoom();
    MakeOnCard();
    if (file.resource.empty()) return Changed();
    // Reading the largest level takes longest, so it is left to the reader when there is a smaller
    // one to show meanwhile.
    const int largest = PictureReader::IsOn() && levelCount > 1 ? 1 : 0;
    UploadLevels(file.Read(largest), largest);
    if (largest > 0) PictureReader::Ask(*this);
}

void Texture::MakeOnCard() const
{
    glGenTextures(1, &id);
    context = Screen::contextNumber;
    sharpRows = 0;
    if (!file.resource.empty()) held.push_back(this);
    glBindTexture(GL_TEXTURE_2D, id);
    const auto set = [](GLenum name, GLint value) { glTexParameteri(GL_TEXTURE_2D, name, value); };
    const bool isColor = format == Format::Color;
    glTexStorage2D(GL_TEXTURE_2D, levelCount, isColor ? GL_RGBA8 : GL_R8, width, height);
    // All four channels read the one byte, which gives white already multiplied by its opacity.
    if (!isColor)
        for (const GLenum channel :
             {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            set(channel, GL_RED);
    set(GL_TEXTURE_WRAP_S, wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    set(GL_TEXTURE_WRAP_T, wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    set(GL_TEXTURE_MIN_FILTER, levelCount > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    set(GL_TEXTURE_MAG_FILTER, GL_LINEAR);
}

void Texture::UploadLevels(const PictureFile::Pixels& levels, int largestLevel) const
{
    for (int level = levelCount - 1; level >= largestLevel; --level)
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, width >> level, height >> level, GL_RGBA, GL_UNSIGNED_BYTE,
                        levels.get() + file.StartOf(level));
    ShowFrom(largestLevel);
}

void Texture::ShowFrom(int level) const
{
    // Hides the larger levels, whose storage exists but has no pixels yet.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, level);
    if (level == 0) sharpRows = height;
    version = ++lastVersion;
}

void Texture::ReadAhead() const
{
    if (!IsOnCard()) PictureReader::Ask(*this);
}

bool Texture::TakeRows(const PictureFile::Pixels& levels, size_t byteCount) const
{
    if (IsOnCard()) {
        glBindTexture(GL_TEXTURE_2D, id);
    } else {
        MakeRoom();
        MakeOnCard();
        UploadLevels(levels, 1);
        // A frame in the future keeps it from counting as undrawn until the grace is over. Its
        // first drawing sets the real frame.
        lastFrame = GameLoop::FrameCount() + grace;
    }
    const size_t rowSize = size_t(width) * 4;
    // One row more than fits, so even a tiny share moves on. At a width of 1024 a row has 4096
    // bytes, and 65536 bytes give 17 rows.
    const int count = std::min(int(byteCount / rowSize) + 1, height - sharpRows);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, sharpRows, width, count, GL_RGBA, GL_UNSIGNED_BYTE,
                    levels.get() + file.StartOf(0) + size_t(sharpRows) * rowSize);
    sharpRows += count;
    // The largest level is shown only once it is whole, so no half-filled picture is seen.
    if (sharpRows == height) ShowFrom(0);
    return sharpRows == height;
}

void Texture::LetGo() const
{
    std::erase(held, this);
    // In another window the same number may belong to a different texture, so it is deleted only
    // in its own.
    if (id && IsOnCard()) glDeleteTextures(1, &id);
    id = 0;
    context = -1;
}

bool Texture::IsUndrawn() const
{
    return lastFrame < GameLoop::FrameCount() - stepsUnseen;
}

void Texture::LetGoUndrawn()
{
    // Walks over a copy, since `LetGo` takes entries out of `held`.
    for (const Texture* texture : std::vector(held))
        if (texture->IsUndrawn()) texture->LetGo();
}

void Texture::MakeRoom() const
{
    std::erase_if(held, [](const Texture* texture) { return !texture->IsOnCard(); });  // Their window is gone.
    size_t bytes = file.Size();
    for (const Texture* texture : held) bytes += texture->file.Size();
    auto undrawn = held;  // Those that were made ready go last.
    // Takes out what was drawn in the last few frames. What remains was long undrawn or is still
    // in its grace, and the latter sorts to the end by its future frame.
    std::erase_if(undrawn, [now = GameLoop::FrameCount()](const Texture* texture) {
        return !texture->IsUndrawn() && texture->lastFrame <= now;
    });
    std::ranges::sort(undrawn, {}, &Texture::lastFrame);
    // With 70 MB in all and candidates of 3 MB, two go and 64 MB stay. When the candidates run
    // out, the total may remain above the limit.
    for (auto oldest = undrawn.begin(); oldest != undrawn.end() && bytes > mostBytes; ++oldest) {
        bytes -= (*oldest)->file.Size();
        (*oldest)->LetGo();
    }
}

}  // namespace quillow
