// Reads pictures on another thread, so that no frame has to wait for them, and hands them to the graphics card in
// parts. Until a picture is there, it is drawn from its small levels.
#pragma once

namespace quillow {

class Texture;

class PictureReader {
public:
    static void Start();  // From now on. Without it, and where no thread can be made, pictures are read when drawn.
    static bool IsOn();

    static void Ask(const Texture& picture);
    static void Forget(const Texture& picture);
    static void HandOver();  // Once a frame.
    static bool IsIdle();    // All that was asked for has reached the card.
    static void Finish();    // Waits until it has.
};

}  // namespace quillow
