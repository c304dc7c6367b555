// Pixels, made in code or drawn by the scripts in art/, and their copy on the graphics card.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Vector.h"
#include "engine/draw/PictureFile.h"

namespace quillow {

class Texture {
public:
    enum class Format { Color, Alpha };  // Alpha: one byte a pixel, drawn as white of that opacity.
    enum class Wrap { Clamp, Repeat };

    // Clear at first. With levels, smaller copies are made of it on the graphics card.
    Texture(int width, int height, Format format = Format::Color, int levelCount = 1);
    ~Texture();
    Texture(const Texture&) = delete;

    // It is read when it is needed.
    explicit Texture(PictureFile file);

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

    // --- Those of files. They leave the graphics card when they were not drawn lately and others need the room.
    static void LetGoUndrawn();  // At once, such as when the system asks for memory.
    const PictureFile& File() const { return file; }
    void ReadAhead() const;  // So that their first drawing need not wait.
    // Hands over about as many bytes of its largest level, and those below before. True once the card has all.
    bool TakeRows(const PictureFile::Pixels& levels, size_t byteCount) const;

private:
    int BytesPerPixel() const { return format == Format::Color ? 4 : 1; }
    size_t Offset(int x, int y) const { return (size_t(height - 1 - y) * width + x) * BytesPerPixel(); }
    size_t ByteCount() const { return size_t(width) * height * BytesPerPixel(); }
    bool IsOnCard() const;
    void Upload() const;
    void MakeOnCard() const;
    void UploadLevels(const PictureFile::Pixels& levels, int largestLevel) const;
    void ShowFrom(int level) const;
    void UploadChangedRows() const;
    bool IsUndrawn() const;
    void LetGo() const;
    void MakeRoom() const;

    int width = 0, height = 0, levelCount = 1;
    Format format = Format::Color;
    PictureFile file;
    mutable std::vector<uint8_t> bytes;  // Of a file: empty until asked for.
    mutable unsigned id = 0, version = 0;
    mutable int context = -1;                      // The window for which `id` was made.
    mutable int firstChanged = 0, endChanged = 0;  // Rows that the card does not have yet.
    mutable int lastFrame = 0;                     // In which it was drawn.
    mutable int sharpRows = 0;                     // Of a file: those of its largest level that the card has.
};

}  // namespace quillow
