/*
 * Keeps pixels in memory and brings them to OpenGL when `Id` is asked for. A resource gives only
 * its size at loading; `Bytes` decodes it on first need, and `Upload` lets those bytes go again.
 * Writers mark rows as changed, and the next `Id` sends that span, or everything when the window's
 * context number is a new one. Bytes hold plain colours, top row first; only the copy that is sent
 * is multiplied by alpha.
 */
#include "engine/Texture.h"

#include <GLES3/gl3.h>
#include <stb_image.h>
#include <stb_image_write.h>

#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/Window.h"

namespace quillow {
namespace {

uint8_t Byte(float part)
{
    return uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
}

const uint8_t* Start(const std::string& file)
{
    return reinterpret_cast<const uint8_t*>(file.data());
}

// Clear pixels take no colour with them, so scaled edges stay clean.
std::vector<uint8_t> Premultiplied(std::vector<uint8_t> pixels)
{
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const unsigned alpha = pixels[i + 3];
        if (alpha == 255) continue;
        // Adding 127 rounds to the nearest: 100 at alpha 129 is 50.6 and becomes 51.
        for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t((pixels[c] * alpha + 127) / 255);
    }
    return pixels;
}

}  // namespace

Texture::Texture(int width, int height, Format format)
    : width(width),
      height(height),
      format(format),
      bytes(size_t(width) * height * BytesPerPixel())
{
}

Texture::~Texture()
{
    // A number from an earlier context may by now name another texture, so it is left alone.
    if (id && context == Window::ContextNumber()) glDeleteTextures(1, &id);
}

std::shared_ptr<Texture> Texture::Load(const std::string& name)
{
    const std::string file = Resources::Read(name);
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
    if (!bytes.empty() || resource.empty()) return bytes;
    const std::string file = Resources::Read(resource);
    int fileWidth = 0, fileHeight = 0, channels;
    uint8_t* pixels = stbi_load_from_memory(Start(file), int(file.size()), &fileWidth, &fileHeight, &channels, 4);
    // Sized before the check, so a damaged file leaves a clear picture of the promised size and is
    // not decoded at each call.
    bytes.resize(size_t(width) * height * 4);
    // Another size than at loading would make the copy read past the decoded pixels or skew the
    // rows.
    if (pixels && fileWidth == width && fileHeight == height)
        std::copy_n(pixels, bytes.size(), bytes.begin());
    else
        LogError(resource + " is damaged" + (pixels ? "" : std::string(": ") + stbi_failure_reason()));
    stbi_image_free(pixels);
    return bytes;
}

Color Texture::GetPixel(int x, int y) const
{
    // `Offset` turns the rows round: in a texture 10 high, y = 0 is the last row of bytes.
    const uint8_t* pixel = &Bytes()[Offset(x, y)];
    if (format == Format::Alpha) return {1, 1, 1, pixel[0] / 255.0f};
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetPixel(int x, int y, Color color)
{
    uint8_t* pixel = &Bytes()[Offset(x, y)];
    if (format == Format::Color) {
        *pixel++ = Byte(color.r);
        *pixel++ = Byte(color.g);
        *pixel++ = Byte(color.b);
    }
    *pixel = Byte(color.a);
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
    // Rows are turned round in both textures, so the block stays upright. It must lie within this
    // one.
    for (int row = 0; row < blockHeight; ++row)
        std::copy_n(&Bytes()[Offset(x, y + row)], size_t(blockWidth) * BytesPerPixel(),
                    &block->bytes[block->Offset(0, row)]);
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
    // A new context has none of the pixels, so this test comes before that for changed rows.
    if (context != Window::ContextNumber())
        Upload();
    else if (firstChanged < endChanged)
        UploadChangedRows();
    return id;
}

void Texture::ChangedRows(int first, int end)
{
    // One span covers all changes: rows 2 to 4, then 10 to 12, give 2 to 12. An empty span must
    // not take part, or its 0 would pull the start to the top.
    const bool hadChanges = firstChanged < endChanged;
    firstChanged = hadChanges ? std::min(firstChanged, first) : first;
    endChanged = hadChanges ? std::max(endChanged, end) : end;
}

void Texture::UploadChangedRows() const
{
    const size_t rowSize = size_t(width) * BytesPerPixel();
    const auto from = Bytes().begin() + firstChanged * rowSize, to = Bytes().begin() + endChanged * rowSize;
    const std::vector<uint8_t> rows(from, to);
    const bool isColor = format == Format::Color;
    glBindTexture(GL_TEXTURE_2D, id);
    // OpenGL expects rows to start at multiples of 4 bytes unless told otherwise, which would skew
    // one-byte pixels of odd widths.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstChanged, width, endChanged - firstChanged, isColor ? GL_RGBA : GL_RED,
                    GL_UNSIGNED_BYTE, (isColor ? Premultiplied(rows) : rows).data());
    firstChanged = endChanged = 0;
}

void Texture::Upload() const
{
    glGenTextures(1, &id);
    context = Window::ContextNumber();
    glBindTexture(GL_TEXTURE_2D, id);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (format == Format::Color) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     Premultiplied(Bytes()).data());
    } else {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, Bytes().data());
        // All four channels read the one byte, which is white already multiplied by its opacity.
        for (const GLenum channel :
             {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
    }
    // `wrap` is handed over here, so set it before the first `Id`.
    const GLint edge = wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    // The default filter wants smaller levels, and without them the texture would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    firstChanged = endChanged = 0;
    // A resource can be read again; pixels made in code exist only here and stay.
    if (!resource.empty()) bytes = {};
}

}  // namespace quillow
