/*
 * Compiles and links shader programs, sets texture units and blending, and builds the framebuffers
 * that cameras draw into. A program is ready after its constructor: linked, in use and with its
 * samplers tied to fixed units, so drawing code only has to bind textures to those units. Shaders
 * that fail end in exceptions that carry the library's log. The calls into the library need a
 * current graphics context.
 */
#include "platform/render/gl/gl.h"

#include <cmath>
#include <cstring>
#include <sstream>
#include <stdexcept>

namespace platform::gl {

namespace {

// The head goes in front of the source as a separate text, so the source must not have a
// `#version` line of its own.
GLuint compile(GLenum kind, const std::string& head, const char* source) {
    GLuint shader = glCreateShader(kind);
    const char* texts[] = {head.c_str(), source};
    glShaderSource(shader, 2, texts, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char text[2000] = "";
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        throw std::runtime_error(std::string("A shader does not compile: ") + text);
    }
    return shader;
}

}  // namespace

Program::Program(const char* vertexShader, const char* fragmentShader, const std::string& switches) {
    // Switches "A B" give the version line, then `#define A` and `#define B`, each on its own
    // line.
    std::string head = "#version 330 core\n", word;
    for (std::istringstream words(switches); words >> word;) head += "#define " + word + "\n";
    GLuint id = glCreateProgram();
    // Owned before the shaders compile, so that an exception from there still gives the program
    // back.
    name_ = Name<removeProgram>(id);
    for (auto [kind, source] : {std::pair(GL_VERTEX_SHADER, vertexShader), {GL_FRAGMENT_SHADER, fragmentShader}}) {
        GLuint shader = compile(kind, head, source);
        glAttachShader(id, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(id);
    GLint good = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &good);
    if (!good) {
        char text[2000] = "";
        glGetProgramInfoLog(id, sizeof text, nullptr, text);
        throw std::runtime_error(std::string("A shader program does not link: ") + text);
    }
    // Uniforms go to the program in use. A sampler that this program lacks has place -1, which the
    // library ignores.
    use();
    const std::pair<const char*, Unit> samplers[] = {{"mainTexture", mainUnit}, {"palettes", paletteUnit},
                                                     {"shadowMap", shadowUnit}, {"emissionTexture", emissionUnit},
                                                     {"noise", noiseUnit},      {"lightMap", lightUnit}};
    for (auto [sampler, unit] : samplers) glUniform1i(at(sampler), unit);
}

// The unit stays active, so calls such as glTexParameteri that follow act on this texture.
void bindTexture(Unit unit, GLuint texture) {
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, texture);
}

// Alpha is mixed by its own rule, whatever `behind` is: 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75.
void blend(GLenum behind) {
    glBlendFuncSeparate(GL_SRC_ALPHA, behind, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

bool isSoftware() {
    return std::strstr(reinterpret_cast<const char*>(glGetString(GL_RENDERER)), "llvmpipe") != nullptr;
}

// Half of a target of 800 by 600, (0.5, 0, 0.5, 1), gives left 400, bottom 0, width 400, height
// 600.
Area Target::part(const vec4& part) const {
    auto pixels = [](float fraction, int size) {
        return static_cast<GLint>(std::lround(fraction * static_cast<float>(size)));
    };
    return {pixels(part.x, width_), pixels(part.y, height_), pixels(part.z, width_), pixels(part.w, height_)};
}

Target::Target(int width, int height, bool withDepth, int samples) : width_(width), height_(height) {
    frame_ = Framebuffer::make();
    bind();
    // With samples the colour lies in a renderbuffer, and `colour()` stays 0.
    if (samples > 0) {
        samples_ = Renderbuffer::make();
        glBindRenderbuffer(GL_RENDERBUFFER, samples_);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, samples_);
    } else {
        colour_ = TextureName::make();
        bindTexture(mainUnit, colour_);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, colour_, 0);
    }
    if (withDepth) {
        depth_ = Renderbuffer::make();
        glBindRenderbuffer(GL_RENDERBUFFER, depth_);
        // Zero samples means plain storage, so one call fits both cases; colour and depth need
        // equal counts for a complete frame.
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth_);
    }
}

}  // namespace platform::gl
