#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <stb_image_write.h>
#include <zstd.h>

#include <cassert>
#include <chrono>
#include <utility>

#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "engine/device/Window.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

unsigned lastVersion = 0;

// Clear pixels take no colour with them, so scaled edges stay clean.
void Premultiply(uint8_t* pixels, size_t byteCount)
{
    for (size_t i = 0; i < byteCount; i += 4) {
        const unsigned alpha = pixels[i + 3] * 257u;  // 65535 is whole.
        for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t((pixels[c] * alpha + 32768) >> 16);
    }
}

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

Texture::~Texture()
{
    if (id && context == Window::ContextNumber()) glDeleteTextures(1, &id);
}

Texture::Texture(std::string resource, int width, int height, int levelCount)
    : width(width),
      height(height),
      levelCount(levelCount),
      resource(std::move(resource))
{
}

std::vector<uint8_t>& Texture::Bytes() const
{
    if (bytes.empty() && !resource.empty()) {
        const Pixels pixels = ReadLevels();
        bytes.assign(pixels.get(), pixels.get() + ByteCount());
        DivideByAlpha(bytes);
    }
    return bytes;
}

Texture::Pixels Texture::ReadLevels() const
{
    size_t size = 0;
    for (int level = 0; level < levelCount; ++level) size += ByteCount() >> 2 * level;
    auto pixels = std::make_unique_for_overwrite<uint8_t[]>(size);
    const std::string file = Resources::Read(resource);
    if (ZSTD_decompress(pixels.get(), size, file.data(), file.size()) == size) return pixels;
    LogError("The picture is damaged: " + resource);
    for (size_t i = 0; i < size; ++i) pixels[i] = i % 4 == 1 ? 0 : 255;
    return pixels;
}

void Texture::ReadAhead() const
{
    if (context == Window::ContextNumber() || readAhead.valid()) return;
    readAhead = std::async(std::launch::async, [this] { return ReadLevels(); });
}

bool Texture::PrepareAhead() const
{
    if (!readAhead.valid()) return true;
    if (readAhead.wait_for(std::chrono::seconds(0)) == std::future_status::ready) Upload();
    return false;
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
    if (levelCount > 1) glGenerateMipmap(GL_TEXTURE_2D);
    firstChanged = endChanged = 0;
    version = ++lastVersion;
}

void Texture::Upload() const
{
    glGenTextures(1, &id);
    context = Window::ContextNumber();
    glBindTexture(GL_TEXTURE_2D, id);
    const auto set = [](GLenum name, GLint value) { glTexParameteri(GL_TEXTURE_2D, name, value); };
    const bool isColor = format == Format::Color;
    glTexStorage2D(GL_TEXTURE_2D, levelCount, isColor ? GL_RGBA8 : GL_R8, width, height);
    if (!isColor)
        for (const GLenum channel :
             {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            set(channel, GL_RED);
    set(GL_TEXTURE_WRAP_S, wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    set(GL_TEXTURE_WRAP_T, wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    set(GL_TEXTURE_MIN_FILTER, levelCount > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    set(GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    if (resource.empty()) return Changed();
    const Pixels levels = readAhead.valid() ? readAhead.get() : ReadLevels();
    const uint8_t* pixels = levels.get();
    for (int level = 0; level < levelCount; pixels += ByteCount() >> 2 * level++)
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, width >> level, height >> level, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    version = ++lastVersion;
}

}  // namespace quillow
