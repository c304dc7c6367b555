// Pixels, made in code or read from a PNG file, and their copy on the graphics card.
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

    // Clear at first.
    Texture(int width, int height, Format format = Format::Color);
    ~Texture();
    Texture(const Texture&) = delete;

    // From a resource. Only the size is read at once, the pixels when they are needed.
    // None, with a log line, when it is no picture.
    static std::shared_ptr<Texture> Load(const std::string& name);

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
    void ReadAhead() const;     // Begins to read on another thread.
    bool PrepareAhead() const;  // To be called between frames until it answers that the graphics card has it.

private:
    using Pixels = std::shared_ptr<uint8_t[]>;
    using Levels = std::vector<Pixels>;  // What the card gets: each level half the size of the last.

    Texture() = default;
    int BytesPerPixel() const { return format == Format::Color ? 4 : 1; }
    size_t Offset(int x, int y) const { return (size_t(height - 1 - y) * width + x) * BytesPerPixel(); }
    size_t ByteCount() const { return size_t(width) * height * BytesPerPixel(); }
    Pixels ReadResource() const;
    Levels ReadLevels() const;
    void Upload() const;
    void UploadChangedRows() const;

    int width = 0, height = 0;
    Format format = Format::Color;
    std::string resource;                // Its pixels are let go once they are on the card.
    mutable std::vector<uint8_t> bytes;  // Empty until needed.
    mutable std::future<Levels> readAhead;
    mutable unsigned id = 0, version = 0;
    mutable int context = 0;                       // The window for which `id` was made.
    mutable int firstChanged = 0, endChanged = 0;  // Rows that the card does not have yet.
};

}  // namespace quillow
