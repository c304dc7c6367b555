/*
 * Copies the window into a texture with `Take` and back with `Show`, by way of a framebuffer of
 * its own. `ChooseEnd` tells how much is worth keeping, from what stayed the same over several
 * frames. The methods change OpenGL's bindings, and need the context in which the texture was
 * made.
 */
#include "engine/draw/StillPicture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <utility>

#include "engine/scene/GameLoop.h"

namespace quillow {
namespace {

constexpr GLenum blueFirst = 0x80e1;  // BGRA, as most windows keep their pixels. Not every device has it.

// Rows stand as in a window, from the top, so that both ways are plain copies.
void CopyUpsideDown(Vector2 size)
{
    const int width = int(size.x), height = int(size.y);
    // The target's top and bottom are swapped. Going through this twice, in and out, puts the rows
    // right again.
    glBlitFramebuffer(0, 0, width, height, 0, height, width, 0, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace

StillPicture::~StillPicture()
{
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteTextures(1, &texture);
}

size_t StillPicture::Show(size_t same)
{
    // Something inside the picture changed: with an end of 600 and only 450 the same, it is of no
    // use.
    if (same < end) end = 0;
    if (end == 0) return 0;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    CopyUpsideDown(size);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    return end;
}

size_t StillPicture::ChooseEnd(size_t same)
{
    // Frames that stay the same up to 900, 700 and 900 leave 700.
    steady = std::min(steady, same);
    if (end > 0 && GameLoop::FrameCount() - choiceFrame < restSteps) return end;
    choiceFrame = GameLoop::FrameCount();
    // Starts the next stretch without a limit, so older changes no longer hold it down.
    return std::exchange(steady, all);
}

void StillPicture::Take(size_t newEnd, Vector2 windowSize)
{
    GLint samples = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    if (samples > 0) return;  // What the driver smooths can't be copied.
    end = newEnd;
    if (size != windowSize) MakeRoom(windowSize);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
    CopyUpsideDown(size);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
}

void StillPicture::MakeRoom(Vector2 windowSize)
{
    size = windowSize;
    if (!framebuffer) glGenFramebuffers(1, &framebuffer);
    if (!texture) glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
    // The first format that makes the framebuffer complete stays. `glTexImage2D` can give the same
    // texture a new size later.
    for (const GLenum format : {blueFirst, GLenum(GL_RGBA)}) {
        glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), int(size.x), int(size.y), 0, format, GL_UNSIGNED_BYTE, nullptr);
        glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
        if (glCheckFramebufferStatus(GL_DRAW_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) break;
    }
}

}  // namespace quillow
