// Pixels, made in code or read from a PNG file, and their copy on the graphics card.
#pragma once
#include <cstdint>
#include <future>
#include <memory>
#include <string>
#include <vector>

#include "engine/Vector.h"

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
    void Changed() { ChangedRows(0, height); }
    void ChangedRows(int first, int end);  // Only these go to the graphics card again.
    bool SavePng(const std::string& path) const;

    Wrap wrap = Wrap::Clamp;

    unsigned Id() const;  // For OpenGL; copies the pixels over when they have changed.

    void ReadAhead()
        const;  // On another thread, to be there when a resource is first drawn. Does nothing without a window.

private:
    using Levels = std::vector<std::vector<uint8_t>>;  // What the card gets: each level half the size of the last.

    Texture() = default;
    int BytesPerPixel() const { return format == Format::Color ? 4 : 1; }
    size_t Offset(int x, int y) const { return (size_t(height - 1 - y) * width + x) * BytesPerPixel(); }
    std::vector<uint8_t> ReadResource() const;
    Levels MakeLevels(std::vector<uint8_t> pixels) const;
    void Upload() const;
    void UploadChangedRows() const;

    int width = 0, height = 0;
    Format format = Format::Color;
    std::string resource;                // Its pixels are let go once they are on the card.
    mutable std::vector<uint8_t> bytes;  // Empty until needed.
    mutable std::future<Levels> readAhead;
    mutable unsigned id = 0;
    mutable int context = 0;                       // The window for which `id` was made.
    mutable int firstChanged = 0, endChanged = 0;  // Rows that the card does not have yet.
};

}  // namespace quillow
