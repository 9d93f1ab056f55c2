#pragma once

#include <GLES3/gl3.h>

#include <string>
#include <string_view>

// What the sources of this folder and the one above share about OpenGL ES. No others include this header.
namespace Gl {

// Counts the drawing contexts that were made. What was sent to an earlier one is gone and is sent again:
// a phone may take the context away from a game that it put aside.
extern int context;
bool Ready();  // there is a context, so names may be deleted

GLuint DrawInto(GLuint framebuffer);  // returns the one that was drawn into until now

// Meshes are drawn many at once: each copy's pose comes in three rows behind the attributes of a vertex.
inline constexpr GLuint FirstPoseRow = 5;

struct Program {
    GLuint name = 0;

    Program(std::string_view vertex, std::string_view fragment, std::string_view defines = {});  // throws with the compiler's words
    ~Program();
    Program(const Program&) = delete;

    void Use() const { glUseProgram(name); }
    GLint Place(const char* uniform) const { return glGetUniformLocation(name, uniform); }
};

}
