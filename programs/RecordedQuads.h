// What the window's last frame handed to OpenGL, to be drawn again ready made, with nothing but the calls that it
// needs.
#pragma once
#include <GLES3/gl3.h>

#include <cstdint>
#include <vector>

#include "engine/draw/Sprites.h"

namespace quillow {

// Copies the bound vertex and index buffers and the current program's "view" uniform on
// construction; Draw then uploads and draws them in one call. Construct it while the window's
// buffers are bound and its program is current, as nothing here binds them. Draw sets up no vertex
// attributes either, so locations 0 and 1 must already be enabled and described.
class RecordedQuads {
public:
    RecordedQuads() : vertices(Read(GL_ARRAY_BUFFER)), indices(Read(GL_ELEMENT_ARRAY_BUFFER))
    {
        GLint last = 0;
        glGetIntegerv(GL_CURRENT_PROGRAM, &last);
        glGetUniformfv(GLuint(last), glGetUniformLocation(GLuint(last), "view"), view);
    }

    // Takes over the window's buffers and the order of their fields, so it has to take turns with its frames.
    void Draw() const
    {
        // Made at the first Draw and shared by all instances, so that call's GL context has to
        // stay in use.
        static const GLuint program = Link(), texture = Sprites::Get("block_blue_d")->texture->Id();
        glClear(GL_COLOR_BUFFER_BIT);
        glUseProgram(program);
        glUniform4fv(glGetUniformLocation(program, "view"), 1, view);
        glBindTexture(GL_TEXTURE_2D, texture);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size()), vertices.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size()), indices.data(), GL_STREAM_DRAW);
        // Indices are held as bytes: 24 of them are 6 indices, or two triangles.
        glDrawElements(GL_TRIANGLES, GLsizei(indices.size() / sizeof(uint32_t)), GL_UNSIGNED_INT, nullptr);
        // Waits until the drawing is done, not merely handed over.
        glFinish();
    }

private:
    static std::vector<uint8_t> Read(GLenum buffer)
    {
        GLint size = 0;
        glGetBufferParameteriv(buffer, GL_BUFFER_SIZE, &size);
        // The pointer ends with the unmapping, so the bytes are copied before it.
        const auto* bytes = static_cast<const uint8_t*>(glMapBufferRange(buffer, 0, size, GL_MAP_READ_BIT));
        std::vector<uint8_t> copy(bytes, bytes + size);
        glUnmapBuffer(buffer);
        return copy;
    }

    static GLuint Link()
    {
        // corner holds the place in xy and the texture coordinates in zw. With view (10, 20, 5,
        // 8), the corner (15, 28) lands at (1, 1), the upper right edge of what is seen.
        const char* sources[] = {R"(#version 300 es
            layout(location = 0) in vec4 corner; layout(location = 1) in vec4 color;
            uniform vec4 view; out vec2 at; out vec4 tint;
            void main() {
                at = corner.zw; tint = vec4(color.rgb * color.a, color.a);
                gl_Position = vec4((corner.xy - view.xy) / view.zw, 0.0, 1.0);
            })",
                                 R"(#version 300 es
            precision mediump float;
            in highp vec2 at; in vec4 tint; uniform sampler2D image; out vec4 result;
            void main() { result = texture(image, at) * tint; })"};
        const GLuint linked = glCreateProgram();
        for (int i = 0; i < 2; ++i) {
            const GLuint shader = glCreateShader(i == 0 ? GL_VERTEX_SHADER : GL_FRAGMENT_SHADER);
            glShaderSource(shader, 1, &sources[i], nullptr);
            glCompileShader(shader);
            glAttachShader(linked, shader);
        }
        glLinkProgram(linked);
        return linked;
    }

    std::vector<uint8_t> vertices, indices;
    GLfloat view[4];
};

}  // namespace quillow
