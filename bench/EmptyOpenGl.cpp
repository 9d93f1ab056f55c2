#include "bench/EmptyOpenGl.h"

#include <GLES3/gl3.h>

long openGlCalls = 0;

static void Names(GLsizei count, GLuint* names) {
    static GLuint last = 0;
    for (GLsizei i = 0; i < count; i++) names[i] = ++last;
}

// The linker prefers these to the library's.
extern "C" {
#define EMPTY(name, ...)     \
    void name(__VA_ARGS__) { \
        openGlCalls++;       \
    }
EMPTY(glActiveTexture, GLenum)
EMPTY(glAttachShader, GLuint, GLuint)
EMPTY(glBindBuffer, GLenum, GLuint)
EMPTY(glBindBufferBase, GLenum, GLuint, GLuint)
EMPTY(glBindFramebuffer, GLenum, GLuint)
EMPTY(glBindTexture, GLenum, GLuint)
EMPTY(glBindVertexArray, GLuint)
EMPTY(glBlendFunc, GLenum, GLenum)
EMPTY(glBufferData, GLenum, GLsizeiptr, const void*, GLenum)
EMPTY(glClear, GLbitfield)
EMPTY(glClearColor, GLfloat, GLfloat, GLfloat, GLfloat)
EMPTY(glCompileShader, GLuint)
EMPTY(glCullFace, GLenum)
EMPTY(glDeleteShader, GLuint)
EMPTY(glDepthFunc, GLenum)
EMPTY(glDepthMask, GLboolean)
EMPTY(glDisable, GLenum)
EMPTY(glDrawArrays, GLenum, GLint, GLsizei)
EMPTY(glDrawElements, GLenum, GLsizei, GLenum, const void*)
EMPTY(glDrawElementsInstanced, GLenum, GLsizei, GLenum, const void*, GLsizei)
EMPTY(glEnable, GLenum)
EMPTY(glEnableVertexAttribArray, GLuint)
EMPTY(glFramebufferTexture2D, GLenum, GLenum, GLenum, GLuint, GLint)
EMPTY(glFrontFace, GLenum)
EMPTY(glGenerateMipmap, GLenum)
EMPTY(glGetIntegerv, GLenum, GLint*)
EMPTY(glLinkProgram, GLuint)
EMPTY(glPolygonOffset, GLfloat, GLfloat)
EMPTY(glScissor, GLint, GLint, GLsizei, GLsizei)
EMPTY(glShaderSource, GLuint, GLsizei, const GLchar* const*, const GLint*)
EMPTY(glPixelStorei, GLenum, GLint)
EMPTY(glTexImage2D, GLenum, GLint, GLint, GLsizei, GLsizei, GLint, GLenum, GLenum, const void*)
EMPTY(glTexParameteri, GLenum, GLenum, GLint)
EMPTY(glTexSubImage2D, GLenum, GLint, GLint, GLint, GLsizei, GLsizei, GLenum, GLenum, const void*)
EMPTY(glUniform1f, GLint, GLfloat)
EMPTY(glUniform1i, GLint, GLint)
EMPTY(glUniform3f, GLint, GLfloat, GLfloat, GLfloat)
EMPTY(glUniform4f, GLint, GLfloat, GLfloat, GLfloat, GLfloat)
EMPTY(glUniformMatrix4fv, GLint, GLsizei, GLboolean, const GLfloat*)
EMPTY(glUseProgram, GLuint)
EMPTY(glVertexAttribDivisor, GLuint, GLuint)
EMPTY(glVertexAttribPointer, GLuint, GLint, GLenum, GLboolean, GLsizei, const void*)
EMPTY(glViewport, GLint, GLint, GLsizei, GLsizei)

GLuint glCreateProgram() {
    return 1;
}
GLuint glCreateShader(GLenum) {
    return 1;
}
GLint glGetUniformLocation(GLuint, const GLchar*) {
    return 1;
}
void glGetShaderiv(GLuint, GLenum, GLint* value) {
    *value = 1;
}
void glGetProgramiv(GLuint, GLenum, GLint* value) {
    *value = 1;
}
void glGenBuffers(GLsizei count, GLuint* names) {
    Names(count, names);
}
void glGenFramebuffers(GLsizei count, GLuint* names) {
    Names(count, names);
}
void glGenTextures(GLsizei count, GLuint* names) {
    Names(count, names);
}
void glGenVertexArrays(GLsizei count, GLuint* names) {
    Names(count, names);
}
}
