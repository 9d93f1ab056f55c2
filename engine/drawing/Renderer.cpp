#include "engine/drawing/Renderer.h"

#include <cstring>

#include "engine/drawing/FlatDrawer.h"
#include "engine/drawing/PixelArea.h"
#include "engine/drawing/SolidDrawer.h"
#include "engine/drawing/View.h"
#include "engine/drawing/Window.h"

Renderer::Renderer(const Window& window)
    : window(window), solidDrawer(std::make_unique<SolidDrawer>()), flatDrawer(std::make_unique<FlatDrawer>()) {}

Renderer::~Renderer() = default;

void Renderer::Begin() {
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void Renderer::Draw(const View& view, const DrawList& solids, const ParticleBatch& particles) {
    solidDrawer->Draw(view, solids, surroundings, quality, PixelArea(view.screen, window.Width(), window.Height()));
    flatDrawer->Draw(particles, view);
}

void Renderer::Draw(const SpriteBatch& sprites) {
    flatDrawer->Draw(sprites, window.Width(), window.Height());
}

Image Renderer::Screenshot() const {
    Image read(window.Width(), window.Height()), image(read.width, read.height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, read.width, read.height, GL_RGBA, GL_UNSIGNED_BYTE, read.pixels.data());

    // The lowest row comes first, and what is behind the screen's pixels is nobody's business.
    for (int y = 0; y < image.height; y++) std::memcpy(image.At(0, y), read.At(0, image.height - 1 - y), size_t(image.width) * 4);
    for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
    return image;
}
