#include "engine/drawing/ImagePass.h"

#include "engine/drawing/View.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/chip/ShaderSources.h"

// The sky's vertex shader covers the whole picture, too.
ImagePass::ImagePass() : scan(ShaderSources::SkyVertex, ShaderSources::ScanFragment) {
    scan.Use();
    glUniform1i(scan.Place("depths"), 1);
    glGenFramebuffers(1, &target);
    glGenTextures(2, textures);
    glGenVertexArrays(1, &noVertices);
}

ImagePass::~ImagePass() {
    if (!Gl::Ready()) return;
    glDeleteFramebuffers(1, &target);
    glDeleteTextures(2, textures);
    glDeleteVertexArrays(1, &noVertices);
}

void ImagePass::DrawInto(int newWidth, int newHeight) {
    before = Gl::DrawInto(target);
    if (width == newWidth && height == newHeight) return;

    width = newWidth;
    height = newHeight;
    auto attach = [&](GLuint texture, GLint format, GLenum parts, GLenum type, GLenum place) {
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, format, width, height, 0, parts, type, nullptr);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);
        glFramebufferTexture2D(GL_FRAMEBUFFER, place, GL_TEXTURE_2D, texture, 0);
    };
    attach(textures[0], GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, GL_COLOR_ATTACHMENT0);
    attach(textures[1], GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, GL_DEPTH_ATTACHMENT);
}

void ImagePass::DrawBack(const Material& material, const View& view) {
    Gl::DrawInto(before);
    for (GLenum unit : {1, 0}) {  // 0 last, because all other code expects it to be active
        glActiveTexture(GL_TEXTURE0 + unit);
        glBindTexture(GL_TEXTURE_2D, textures[unit]);
    }

    const Colour tint = material.Colour("_ScanColor");
    scan.Use();
    glUniform3f(scan.Place("lens"), view.nearest, view.farthest, view.orthographic);
    glUniform3f(scan.Place("scan"), material.Float("_Distance"), material.Float("_Size"), material.Float("_Intensity"));
    glUniform4f(scan.Place("tint"), tint.r, tint.g, tint.b, tint.a);

    for (GLenum feature : {GL_BLEND, GL_DEPTH_TEST, GL_CULL_FACE}) glDisable(feature);  // whatever draws next sets its own
    glBindVertexArray(noVertices);
    glDrawArrays(GL_TRIANGLES, 0, 3);  // one triangle that covers the picture
}
