#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <stb_image.h>
#include <stb_image_write.h>

#include <cassert>
#include <chrono>
#include <utility>

#include "engine/data/Log.h"
#include "engine/device/Window.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

unsigned lastVersion = 0;
constexpr int smallestLevel = 3;  // An eighth of the size; beyond, neighbours on a page would mix.

const uint8_t* Start(const std::string& file)
{
    return reinterpret_cast<const uint8_t*>(file.data());
}

// Clear pixels take no colour with them, so scaled edges stay clean.
void Premultiply(uint8_t* pixels, size_t byteCount)
{
    for (size_t i = 0; i < byteCount; i += 4) {
        const unsigned alpha = pixels[i + 3] * 257u;  // 65535 is whole.
        for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t((pixels[c] * alpha + 32768) >> 16);
    }
}

// Each pixel is the mean of four.
std::shared_ptr<uint8_t[]> Halve(const uint8_t* pixels, size_t width, size_t height)
{
    const size_t halfWidth = width / 2, halfHeight = height / 2;
    auto half = std::make_shared_for_overwrite<uint8_t[]>(halfWidth * halfHeight * 4);
    for (size_t y = 0; y < halfHeight; ++y) {
        const uint8_t *upper = pixels + y * 2 * width * 4, *lower = upper + width * 4;
        uint8_t* row = &half[y * halfWidth * 4];
        for (size_t x = 0; x < halfWidth; ++x)
            for (size_t c = 0; c < 4; ++c) {
                const size_t left = x * 8 + c, right = left + 4;
                row[x * 4 + c] = uint8_t((upper[left] + upper[right] + lower[left] + lower[right] + 2) / 4);
            }
    }
    return half;
}

}  // namespace

Texture::Texture(int width, int height, Format format)
    : width(width),
      height(height),
      format(format),
      bytes(ByteCount())
{
}

Texture::~Texture()
{
    if (id && context == Window::ContextNumber()) glDeleteTextures(1, &id);
}

std::shared_ptr<Texture> Texture::Load(const std::string& name)
{
    const std::string file = Resources::Read(name);  // Tells it when there is no such file.
    if (!Resources::Has(name)) return nullptr;
    std::shared_ptr<Texture> texture(new Texture);
    int channels;
    if (!stbi_info_from_memory(Start(file), int(file.size()), &texture->width, &texture->height, &channels)) {
        LogError(name + " is no picture: " + stbi_failure_reason());
        return nullptr;
    }
    texture->resource = name;
    return texture;
}

std::vector<uint8_t>& Texture::Bytes() const
{
    if (bytes.empty() && !resource.empty()) {
        const Pixels pixels = ReadResource();
        bytes.assign(pixels.get(), pixels.get() + ByteCount());
    }
    return bytes;
}

void Texture::ReadAhead() const
{
    if (!readAhead.valid()) readAhead = std::async(std::launch::async, [this] { return ReadLevels(); });
}

bool Texture::PrepareAhead() const
{
    if (context == Window::ContextNumber()) return true;
    ReadAhead();
    if (readAhead.wait_for(std::chrono::seconds(0)) == std::future_status::ready) Upload();
    return false;
}

Texture::Pixels Texture::ReadResource() const
{
    const std::string file = Resources::Read(resource);
    int fileWidth = 0, fileHeight = 0, channels;
    const Pixels pixels(stbi_load_from_memory(Start(file), int(file.size()), &fileWidth, &fileHeight, &channels, 4),
                        stbi_image_free);
    if (pixels && fileWidth == width && fileHeight == height) return pixels;
    LogError(resource + " is damaged" + (pixels ? "" : std::string(": ") + stbi_failure_reason()));
    return std::make_shared<uint8_t[]>(ByteCount());
}

Color Texture::GetPixel(int x, int y) const
{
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
    for (int row = 0; row < blockHeight; ++row)
        std::copy_n(&Bytes()[Offset(x, y + row)], size_t(blockWidth) * BytesPerPixel(),
                    &block->bytes[block->Offset(0, row)]);
    if (!resource.empty()) bytes = {};
    return block;
}

bool Texture::SavePng(const std::string& path) const
{
    const int channels = BytesPerPixel();
    const bool isSaved = stbi_write_png(path.c_str(), width, height, channels, Bytes().data(), width * channels);
    if (!isSaved) LogError(path + ": cannot be written");
    return isSaved;
}

unsigned Texture::Id() const
{
    if (context != Window::ContextNumber()) Upload();
    if (firstChanged < endChanged) UploadChangedRows();
    return id;
}

void Texture::ChangedRows(int first, int end) const
{
    assert(resource.empty());
    const bool hadChanges = firstChanged < endChanged;
    firstChanged = hadChanges ? std::min(firstChanged, first) : first;
    endChanged = hadChanges ? std::max(endChanged, end) : end;
}

void Texture::UploadChangedRows() const
{
    const size_t rowSize = size_t(width) * BytesPerPixel();
    const auto from = Bytes().begin() + firstChanged * rowSize, to = Bytes().begin() + endChanged * rowSize;
    std::vector<uint8_t> rows(from, to);
    const bool isColor = format == Format::Color;
    if (isColor) Premultiply(rows.data(), rows.size());
    glBindTexture(GL_TEXTURE_2D, id);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstChanged, width, endChanged - firstChanged, isColor ? GL_RGBA : GL_RED,
                    GL_UNSIGNED_BYTE, rows.data());
    firstChanged = endChanged = 0;
    version = ++lastVersion;
}

Texture::Levels Texture::ReadLevels() const
{
    Levels levels{ReadResource()};
    Premultiply(levels[0].get(), ByteCount());
    for (int level = 0; level < smallestLevel && std::min(width, height) >> level > 1; ++level)
        levels.push_back(Halve(levels.back().get(), size_t(width) >> level, size_t(height) >> level));
    return levels;
}

void Texture::Upload() const
{
    glGenTextures(1, &id);
    context = Window::ContextNumber();
    glBindTexture(GL_TEXTURE_2D, id);
    const auto set = [](GLenum name, GLint value) { glTexParameteri(GL_TEXTURE_2D, name, value); };
    const bool isColor = format == Format::Color;
    const Levels levels = resource.empty() ? Levels{} : readAhead.valid() ? readAhead.get() : ReadLevels();
    const int levelCount = std::max(int(levels.size()), 1);
    glTexStorage2D(GL_TEXTURE_2D, levelCount, isColor ? GL_RGBA8 : GL_R8, width, height);
    for (int i = 0; i < int(levels.size()); ++i)
        glTexSubImage2D(GL_TEXTURE_2D, i, 0, 0, width >> i, height >> i, GL_RGBA, GL_UNSIGNED_BYTE,
                        levels[size_t(i)].get());
    if (!isColor)
        for (const GLenum channel :
             {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            set(channel, GL_RED);
    set(GL_TEXTURE_WRAP_S, wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    set(GL_TEXTURE_WRAP_T, wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    set(GL_TEXTURE_MIN_FILTER, levelCount > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    set(GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    if (resource.empty()) Changed();
    version = ++lastVersion;
}

}  // namespace quillow
