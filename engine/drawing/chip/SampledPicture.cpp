#include "engine/drawing/chip/SampledPicture.h"

SampledPicture::~SampledPicture() {
    if (!target || !Gl::Ready()) return;
    glDeleteFramebuffers(1, &target);
    glDeleteRenderbuffers(1, &colour);
    glDeleteRenderbuffers(1, &depth);
}

void SampledPicture::DrawInto(int newWidth, int newHeight) {
    if (!target) {
        glGenFramebuffers(1, &target);
        glGenRenderbuffers(1, &colour);
        glGenRenderbuffers(1, &depth);
    }
    before = Gl::DrawInto(target);
    if (width == newWidth && height == newHeight) return;

    width = newWidth;
    height = newHeight;
    auto attach = [&](GLuint buffer, GLenum format, GLenum place) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(colour, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
}

void SampledPicture::CopyBack(const PixelArea& from, const PixelArea& to) {
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, before);
    glBlitFramebuffer(from.left, from.bottom, from.left + from.width, from.bottom + from.height, to.left, to.bottom, to.left + to.width,
                      to.bottom + to.height, GL_COLOR_BUFFER_BIT, samples ? GL_NEAREST : GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, before);
}
