// Stands between the engine and OpenGL in the program that includes it, once: counts what a graphics chip is asked to
// do, and can let the costly calls go nowhere, so that only the engine's own work is measured.
#pragma once
#include <GLES3/gl3.h>
#include <dlfcn.h>

#include <algorithm>
#include <map>
#include <vector>

#include "engine/data/Vector.h"

namespace quillow {

// Defines OpenGL functions under their own names, so that the engine's calls arrive here first,
// are noted, and are then passed on to the real ones. The calls that set buffers, view, window and
// scissor leave their values in OpenGlProbe, where glDrawElements needs them to work out how much
// of the window its triangles cover. Texture calls keep a sum of the memory held. Counting goes on
// while isSilent holds back the costly calls. The counts in frame grow until a caller sets them
// back, and nothing here locks, so the calls belong on one thread.
struct OpenGlCounts {
    int drawCalls = 0;
    double layers = 0;  // How often each pixel of the window was painted, or copied, in the middle.
    double uploadedMegabytes = 0;
};

class OpenGlProbe {
public:
    static inline bool isSilent = false;
    static inline bool countsLayers = false;  // That takes longer than the engine's own work.
    static inline OpenGlCounts frame;         // Since somebody set it back.
    static double TextureMegabytes() { return textureMegabytes; }
    static double MostTextureMegabytes() { return mostTextureMegabytes; }

    // The first parameter serves only to deduce the type. RTLD_NEXT looks behind the program's own
    // definitions; a plain lookup could find the function below again, which would then call
    // itself without end.
    template <class Function>
    static Function* Real(Function*, const char* name)
    {
        return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
    }

    static void Bind(GLuint texture) { bound = texture; }
    static void SetRoom(GLsizei width, GLsizei height, int bytesPerPixel, GLsizei levels)
    {
        // A texture that gets its room again must not count twice. More than one level adds a
        // third, as 1 + 1/4 + 1/16 and so on nears 4/3: 1024 by 1024 pixels of 4 bytes take 4.19
        // MB, with levels 5.59.
        Free(bound);
        const double megabytes = double(width) * height * bytesPerPixel * (levels > 1 ? 4.0 / 3 : 1) / 1e6;
        sizes[bound] = megabytes;
        textureMegabytes += megabytes;
        mostTextureMegabytes = std::max(mostTextureMegabytes, textureMegabytes);
    }
    static void Free(GLuint texture)
    {
        // An unknown texture gets an entry of 0 here and loses it at once, so freeing it changes
        // nothing.
        textureMegabytes -= sizes[texture];
        sizes.erase(texture);
    }
    static void Upload(GLsizei width, GLsizei height, int bytesPerPixel)
    {
        frame.uploadedMegabytes += double(width) * height * bytesPerPixel / 1e6;
    }
    static void CountTriangles(const uint32_t* first, GLsizei count)
    {
        ++frame.drawCalls;
        if (!countsLayers) return;
        // The window is 2 by 2 in these units, so its area is 4. A quad that fills it is two
        // triangles of area 2, each half a layer.
        for (GLsizei i = 0; i + 2 < count; i += 3)
            frame.layers += SeenArea({PointOf(first[i]), PointOf(first[i + 1]), PointOf(first[i + 2])}) / 4;
    }

    static inline const uint8_t* vertices = nullptr;
    static inline const uint8_t* indices = nullptr;
    static inline GLsizei vertexSize = 0;
    static inline Vector2 viewCenter, viewHalf;
    static inline Vector2 windowSize;
    static constexpr Rectangle whole{{-1, -1}, {1, 1}};
    static inline Rectangle painted = whole;

private:
    using Polygon = std::vector<Vector2>;

    static Vector2 PointOf(uint32_t vertex)
    {
        // Takes the position to be the first thing in a vertex. With viewCenter and viewHalf both
        // at (540, 1200), the point (1080, 2400) becomes (1, 1).
        const Vector2 at =
            *reinterpret_cast<const Vector2*>(vertices + size_t(vertex) * size_t(vertexSize)) - viewCenter;
        return {at.x / viewHalf.x, at.y / viewHalf.y};
    }
    // Of what lies within the painted part of the window, which reaches from -1 to 1.
    static double SeenArea(Polygon shape)
    {
        // Cuts the shape along one side after the other, each time keeping what has a distance of
        // at least 0. An edge from x = 0 to x = 2 has distances 1 and -1 to a right side at 1, so
        // it is cut halfway, at x = 1. A shape wholly outside ends up empty and has area 0.
        for (int side = 0; side < 4; ++side) {
            const auto distance = [side](Vector2 p) {
                return side == 0   ? painted.max.x - p.x
                       : side == 1 ? p.x - painted.min.x
                       : side == 2 ? painted.max.y - p.y
                                   : p.y - painted.min.y;
            };
            Polygon cut;
            for (size_t i = 0; i < shape.size(); ++i) {
                const Vector2 from = shape[i], to = shape[(i + 1) % shape.size()];
                const float a = distance(from), b = distance(to);
                if (a >= 0) cut.push_back(from);
                if ((a < 0) != (b < 0)) cut.push_back(from + (to - from) * (a / (a - b)));
            }
            shape = cut;
        }
        double area = 0;
        for (size_t i = 0; i < shape.size(); ++i) {
            const Vector2 a = shape[i], b = shape[(i + 1) % shape.size()];
            area += double(a.x) * b.y - double(b.x) * a.y;
        }
        // The sum is negative for corners that run clockwise, hence abs.
        return std::abs(area) / 2;
    }

    static inline std::map<GLuint, double> sizes;
    static inline GLuint bound = 0;
    static inline double textureMegabytes = 0, mostTextureMegabytes = 0;
};

}  // namespace quillow

// Finds the real function once, at the first call. As two statements it can't stand under an if
// without braces.
#define PASS_ON(function, ...)                                                 \
    static const auto real = quillow::OpenGlProbe::Real(&function, #function); \
    real(__VA_ARGS__)
// Returns from the function around it when silent, so all counting has to come before it.
#define PASS_ON_COSTLY(function, ...)           \
    if (quillow::OpenGlProbe::isSilent) return; \
    PASS_ON(function, __VA_ARGS__)

extern "C" {
void glClear(GLbitfield mask)
{
    PASS_ON_COSTLY(glClear, mask);
}
void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices)
{
    using quillow::OpenGlProbe;
    // With an index buffer bound, indices is an offset in bytes, not an address.
    const auto* first = OpenGlProbe::indices + reinterpret_cast<uintptr_t>(indices);
    OpenGlProbe::CountTriangles(reinterpret_cast<const uint32_t*>(first), count);
    PASS_ON_COSTLY(glDrawElements, mode, count, type, indices);
}
void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage)
{
    auto& kept = target == GL_ARRAY_BUFFER ? quillow::OpenGlProbe::vertices : quillow::OpenGlProbe::indices;
    kept = static_cast<const uint8_t*>(data);  // It stays where it is until the frame is drawn.
    PASS_ON_COSTLY(glBufferData, target, size, data, usage);
}
void glVertexAttribPointer(GLuint index, GLint size, GLenum type, GLboolean normalized, GLsizei stride, const void* at)
{
    quillow::OpenGlProbe::vertexSize = stride;
    PASS_ON(glVertexAttribPointer, index, size, type, normalized, stride, at);
}
void glUniform4f(GLint location, GLfloat x, GLfloat y, GLfloat z, GLfloat w)
{
    quillow::OpenGlProbe::viewCenter = {x, y};
    quillow::OpenGlProbe::viewHalf = {z, w};
    PASS_ON(glUniform4f, location, x, y, z, w);
}
void glBlitFramebuffer(GLint x0, GLint y0, GLint x1, GLint y1, GLint toX0, GLint toY0, GLint toX1, GLint toY1,
                       GLbitfield mask, GLenum filter)
{
    // A copy counts as one draw call and one full layer, whatever its size.
    ++quillow::OpenGlProbe::frame.drawCalls;
    ++quillow::OpenGlProbe::frame.layers;
    PASS_ON_COSTLY(glBlitFramebuffer, x0, y0, x1, y1, toX0, toY0, toX1, toY1, mask, filter);
}
void glViewport(GLint x, GLint y, GLsizei width, GLsizei height)
{
    quillow::OpenGlProbe::windowSize = {float(width), float(height)};
    PASS_ON(glViewport, x, y, width, height);
}
void glScissor(GLint x, GLint y, GLsizei width, GLsizei height)
{
    const quillow::Vector2 size = quillow::OpenGlProbe::windowSize;
    // Turns pixels into the range from -1 to 1, for which glViewport must have told the size: in a
    // window 1080 wide, 270 becomes -0.5 and 810 becomes 0.5.
    const auto part = [size](GLint atX, GLint atY) {
        return quillow::Vector2{float(atX) / size.x * 2 - 1, float(atY) / size.y * 2 - 1};
    };
    quillow::OpenGlProbe::painted = {part(x, y), part(x + width, y + height)};
    PASS_ON(glScissor, x, y, width, height);
}
void glDisable(GLenum ability)
{
    if (ability == GL_SCISSOR_TEST) quillow::OpenGlProbe::painted = quillow::OpenGlProbe::whole;
    PASS_ON(glDisable, ability);
}
void glBindTexture(GLenum target, GLuint texture)
{
    quillow::OpenGlProbe::Bind(texture);
    PASS_ON(glBindTexture, target, texture);
}
void glTexStorage2D(GLenum target, GLsizei levels, GLenum format, GLsizei width, GLsizei height)
{
    quillow::OpenGlProbe::SetRoom(width, height, format == GL_RGBA8 ? 4 : 1, levels);
    PASS_ON_COSTLY(glTexStorage2D, target, levels, format, width, height);
}
void glTexImage2D(GLenum target, GLint level, GLint inside, GLsizei width, GLsizei height, GLint border, GLenum format,
                  GLenum type, const void* pixels)
{
    quillow::OpenGlProbe::SetRoom(width, height, 4, 1);
    PASS_ON_COSTLY(glTexImage2D, target, level, inside, width, height, border, format, type, pixels);
}
void glTexSubImage2D(GLenum target, GLint level, GLint x, GLint y, GLsizei width, GLsizei height, GLenum format,
                     GLenum type, const void* pixels)
{
    quillow::OpenGlProbe::Upload(width, height, format == GL_RGBA ? 4 : 1);
    PASS_ON_COSTLY(glTexSubImage2D, target, level, x, y, width, height, format, type, pixels);
}
void glDeleteTextures(GLsizei count, const GLuint* textures)
{
    for (GLsizei i = 0; i < count; ++i) quillow::OpenGlProbe::Free(textures[i]);
    PASS_ON(glDeleteTextures, count, textures);
}
}
#undef PASS_ON_COSTLY
#undef PASS_ON
