#include "engine/drawing/chip/Gl.h"

#include <SDL.h>

#include <stdexcept>

namespace Gl {

int context = 0;

bool Ready() {
    return SDL_WasInit(SDL_INIT_VIDEO) && SDL_GL_GetCurrentContext();
}

GLuint DrawInto(GLuint framebuffer) {
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    return GLuint(before);
}

static GLuint Compile(GLenum kind, std::string_view source, std::string_view defines) {
    const std::string text =
        "#version 300 es\nprecision highp float;\nprecision highp sampler2DShadow;\n" + std::string(defines) + std::string(source);
    const char* start = text.c_str();
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);

    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char words[2000] = "";
        glGetShaderInfoLog(shader, sizeof words, nullptr, words);
        throw std::runtime_error("Shader does not compile: " + std::string(words));
    }
    return shader;
}

Program::Program(std::string_view vertex, std::string_view fragment, std::string_view defines) : name(glCreateProgram()) {
    for (GLuint shader : {Compile(GL_VERTEX_SHADER, vertex, defines), Compile(GL_FRAGMENT_SHADER, fragment, defines)}) {
        glAttachShader(name, shader);
        glDeleteShader(shader);  // it lives on in the program
    }
    glLinkProgram(name);

    GLint good = 0;
    glGetProgramiv(name, GL_LINK_STATUS, &good);
    if (!good) {
        char words[2000] = "";
        glGetProgramInfoLog(name, sizeof words, nullptr, words);
        throw std::runtime_error("Shader does not link: " + std::string(words));
    }
}

Program::~Program() {
    if (Ready()) glDeleteProgram(name);
}

}
