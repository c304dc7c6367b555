// Stands between the engine and OpenGL in the program that includes it, once: lets the costly calls go nowhere, so that
// only the engine's own work is measured, and counts the memory of textures.
#pragma once
#include <GLES3/gl3.h>
#include <dlfcn.h>

namespace quillow {

struct OpenGlProbe {
    static inline bool isSilent = false;
    static inline double textureMegabytes = 0;

    template <class Function>
    static Function* Real(Function*, const char* name)
    {
        return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
    }
};

}  // namespace quillow

#define FORWARD(function, ...)                                                 \
    static const auto real = quillow::OpenGlProbe::Real(&function, #function); \
    if (!quillow::OpenGlProbe::isSilent) real(__VA_ARGS__)

extern "C" {
void glClear(GLbitfield mask)
{
    FORWARD(glClear, mask);
}
void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices)
{
    FORWARD(glDrawElements, mode, count, type, indices);
}
void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage)
{
    FORWARD(glBufferData, target, size, data, usage);
}
void glBlitFramebuffer(GLint x0, GLint y0, GLint x1, GLint y1, GLint toX0, GLint toY0, GLint toX1, GLint toY1,
                       GLbitfield mask, GLenum filter)
{
    FORWARD(glBlitFramebuffer, x0, y0, x1, y1, toX0, toY0, toX1, toY1, mask, filter);
}
void glTexStorage2D(GLenum target, GLsizei levels, GLenum format, GLsizei width, GLsizei height)
{
    const double bytes = double(width) * height * (format == GL_RGBA8 ? 4 : 1);
    quillow::OpenGlProbe::textureMegabytes += bytes * (levels > 1 ? 4.0 / 3 : 1) / 1e6;
    FORWARD(glTexStorage2D, target, levels, format, width, height);
}
}
#undef FORWARD
