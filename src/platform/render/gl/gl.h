#pragma once

#include <epoxy/gl.h>

#include <string>
#include <utility>

#include "platform/math.h"

/// Small owners of graphics objects, for the renderer's own sources.
namespace platform::gl {

/// A name of the graphics library that is given back with its owner.
template <void (*remove)(GLuint)>
class Name {
public:
    Name() = default;
    explicit Name(GLuint id) : id_(id) {}
    Name(Name&& other) noexcept : id_(std::exchange(other.id_, 0)) {}
    Name& operator=(Name&& other) noexcept {
        std::swap(id_, other.id_);
        return *this;
    }
    ~Name() {
        if (id_) remove(id_);
    }
    operator GLuint() const { return id_; }

private:
    GLuint id_ = 0;
};

inline void removeBuffer(GLuint id) {
    glDeleteBuffers(1, &id);
}
inline void removeTexture(GLuint id) {
    glDeleteTextures(1, &id);
}
inline void removeVertexArray(GLuint id) {
    glDeleteVertexArrays(1, &id);
}
inline void removeFramebuffer(GLuint id) {
    glDeleteFramebuffers(1, &id);
}
inline void removeRenderbuffer(GLuint id) {
    glDeleteRenderbuffers(1, &id);
}
inline void removeProgram(GLuint id) {
    glDeleteProgram(id);
}

struct Buffer : Name<removeBuffer> {
    static Buffer make() {
        GLuint id;
        glGenBuffers(1, &id);
        return {Name(id)};
    }
};
struct TextureName : Name<removeTexture> {
    static TextureName make() {
        GLuint id;
        glGenTextures(1, &id);
        return {Name(id)};
    }
};
struct VertexArray : Name<removeVertexArray> {
    static VertexArray make() {
        GLuint id;
        glGenVertexArrays(1, &id);
        return {Name(id)};
    }
};
struct Framebuffer : Name<removeFramebuffer> {
    static Framebuffer make() {
        GLuint id;
        glGenFramebuffers(1, &id);
        return {Name(id)};
    }
};
struct Renderbuffer : Name<removeRenderbuffer> {
    static Renderbuffer make() {
        GLuint id;
        glGenRenderbuffers(1, &id);
        return {Name(id)};
    }
};

/// A shader program. Samplers are bound once, to the units that their names are listed under in `samplerUnits`.
class Program {
public:
    Program() = default;
    /// `switches` are defined in both shaders, separated by spaces.
    Program(const char* vertexShader, const char* fragmentShader, const std::string& switches = "");

    void use() const { glUseProgram(name_); }
    void set(const char* uniform, float value) const { glUniform1f(at(uniform), value); }
    void set(const char* uniform, const vec2& value) const { glUniform2fv(at(uniform), 1, &value[0]); }
    void set(const char* uniform, const vec3& value) const { glUniform3fv(at(uniform), 1, &value[0]); }
    void set(const char* uniform, const vec4& value) const { glUniform4fv(at(uniform), 1, &value[0]); }
    template <size_t count>
    void set(const char* uniform, const vec3 (&values)[count]) const {
        glUniform3fv(at(uniform), count, &values[0][0]);
    }
    template <size_t count>
    void set(const char* uniform, const vec4 (&values)[count]) const {
        glUniform4fv(at(uniform), count, &values[0][0]);
    }
    void set(const char* uniform, const mat4& value) const {
        glUniformMatrix4fv(at(uniform), 1, GL_FALSE, &value[0][0]);
    }

private:
    GLint at(const char* uniform) const { return glGetUniformLocation(name_, uniform); }
    Name<removeProgram> name_;
};

enum Unit { mainUnit, paletteUnit, shadowUnit, emissionUnit, noiseUnit, lightUnit };

void bindTexture(Unit unit, GLuint texture);
/// Lays colours over what is there; `behind` says how much of that stays. Clear textures stay clear where nothing is.
void blend(GLenum behind);
/// No graphics card does the work, but the processor.
bool isSoftware();
/// A place in the bound buffer, as the library wants it.
inline const void* offset(size_t bytes) {
    return reinterpret_cast<const void*>(bytes);
}

/// What is not drawn any more stays so many calls of `forgetUnused`, since the player may come back: a minute or so.
constexpr int timesSpared = 12;

/// A part of a picture, in pixels.
struct Area {
    GLint left, bottom;
    GLsizei width, height;
};

/// What cameras draw into: colour, and depth where needed.
class Target {
public:
    Target() = default;
    Target(int width, int height, bool withDepth, int samples = 0);
    void bind() const { glBindFramebuffer(GL_FRAMEBUFFER, frame_); }
    GLuint frame() const { return frame_; }
    GLuint colour() const { return colour_; }  ///< a texture, unless there are several samples
    int width() const { return width_; }
    int height() const { return height_; }
    Area part(const vec4& leftBottomWidthHeight) const;  ///< in fractions of the whole

private:
    Framebuffer frame_;
    TextureName colour_;
    Renderbuffer samples_, depth_;
    int width_ = 0, height_ = 0;
};

}  // namespace platform::gl
