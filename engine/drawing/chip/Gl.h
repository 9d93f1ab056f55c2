#pragma once

#include <GLES3/gl3.h>

#include <string>
#include <string_view>

// OpenGL ES helpers for the sources of this folder and the one above. No others include this header.
namespace Gl {

// How many drawing contexts there have been. Everything that was sent to an earlier one is lost and must be sent again: a phone may take
// the context away from a game in the background.
extern int context;
bool Ready();  // whether there is a context, so that names may be deleted

GLuint DrawInto(GLuint framebuffer);  // returns the one that was drawn into before

// Copies of a mesh are drawn together. The pose of each copy is in three rows that follow the attributes of a vertex.
inline constexpr GLuint FirstPoseRow = 5;

struct Program {
    GLuint name = 0;

    Program(std::string_view vertex, std::string_view fragment, std::string_view defines = {});  // throws the compiler's message
    ~Program();
    Program(const Program&) = delete;

    void Use() const { glUseProgram(name); }
    GLint Place(const char* uniform) const { return glGetUniformLocation(name, uniform); }
};

}
