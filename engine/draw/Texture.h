// Pixels, made in code or drawn by the scripts in art/, and their copy on the graphics card.
#pragma once
#include <cstdint>
#include <future>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Vector.h"

namespace quillow {

class Texture {
public:
    enum class Format { Color, Alpha };  // Alpha: one byte a pixel, drawn as white of that opacity.
    enum class Wrap { Clamp, Repeat };

    // Clear at first. With levels, smaller copies are made of it on the graphics card.
    Texture(int width, int height, Format format = Format::Color, int levelCount = 1);
    ~Texture();
    Texture(const Texture&) = delete;

    // A resource written by art/pixels.py, of that size and that many levels, each half the size of the last. It is
    // read when it is needed. A damaged one is logged and all magenta.
    Texture(std::string resource, int width, int height, int levelCount);

    int Width() const { return width; }
    int Height() const { return height; }

    // Pixels count from the lower left corner. Those of a resource cannot be changed, but a copy can.
    Color GetPixel(int x, int y) const;
    void SetPixel(int x, int y, Color color);
    void Fill(Color color);
    std::shared_ptr<Texture> CopyBlock(int x, int y, int blockWidth, int blockHeight) const;

    // Rows from the top, colours not multiplied by alpha. `Changed` after writing to them.
    std::vector<uint8_t>& Bytes() const;
    void Changed() const { ChangedRows(0, height); }
    void ChangedRows(int first, int end) const;  // Only these go to the graphics card again.
    bool SavePng(const std::string& path) const;

    Wrap wrap = Wrap::Clamp;

    unsigned Id() const;  // For OpenGL; copies the pixels over when they have changed.
    // Of the pixels on the card: another one whenever they have changed. No two textures share one.
    unsigned Version() const { return version; }

    // For those of resources, so that their first drawing need not wait.
    void ReadAhead() const;  // Begins to read on another thread.
    // Hands it to the graphics card once it was read. True when there is nothing of that kind to do.
    bool PrepareAhead() const;

private:
    using Pixels = std::unique_ptr<uint8_t[]>;

    int BytesPerPixel() const { return format == Format::Color ? 4 : 1; }
    size_t Offset(int x, int y) const { return (size_t(height - 1 - y) * width + x) * BytesPerPixel(); }
    size_t ByteCount() const { return size_t(width) * height * BytesPerPixel(); }
    Pixels ReadLevels() const;
    void Upload() const;
    void UploadChangedRows() const;

    int width = 0, height = 0, levelCount = 1;
    Format format = Format::Color;
    std::string resource;
    mutable std::vector<uint8_t> bytes;  // Of a resource: empty until asked for.
    mutable std::future<Pixels> readAhead;
    mutable unsigned id = 0, version = 0;
    mutable int context = -1;                      // The window for which `id` was made.
    mutable int firstChanged = 0, endChanged = 0;  // Rows that the card does not have yet.
};

}  // namespace quillow
