#include "engine/drawing/Renderer.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "engine/device/Log.h"
#include "engine/drawing/FlatDrawer.h"
#include "engine/drawing/PixelArea.h"
#include "engine/drawing/SampledPicture.h"
#include "engine/drawing/SolidDrawer.h"
#include "engine/drawing/View.h"
#include "engine/drawing/Window.h"

Renderer::Renderer(const Window& window) : window(window) {
    MakeDrawers();
}

Renderer::~Renderer() = default;

void Renderer::MakeDrawers() {
    solidDrawer = std::make_unique<SolidDrawer>();
    flatDrawer = std::make_unique<FlatDrawer>();
    smallPicture = std::make_unique<SampledPicture>(0);
    context = Gl::context;

    // Smooth edges, if this device can copy such a picture into its window.
    sampledPicture.reset();
    if (window.Samples() < 2) return;
    sampledPicture = std::make_unique<SampledPicture>(window.Samples());
    while (glGetError()) {
    }
    sampledPicture->DrawInto(window.Width(), window.Height());
    const PixelArea all(Rect::Unit, window.Width(), window.Height());
    sampledPicture->CopyToWindow(all, all);
    if (!glGetError()) return;
    Log::Warning("This device can't copy a smooth picture into its window; edges stay rough");
    sampledPicture.reset();
}

void Renderer::Begin() {
    if (context != Gl::context) MakeDrawers();
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    hasWorld = false;
}

void Renderer::Draw(const View& view, const DrawList& solids, const ParticleBatch& particles) {
    // 1. Where to: into a small picture, a smooth one, or the window itself.
    const auto scaled = [&](int pixels) { return std::max(1, int(float(pixels) * quality.sharpness)); };
    const int width = scaled(window.Width()), height = scaled(window.Height());
    SampledPicture* picture = quality.sharpness < 1 ? smallPicture.get() : sampledPicture.get();
    if (picture) picture->DrawInto(width, height);
    if (picture && !std::exchange(hasWorld, true)) glClear(GL_COLOR_BUFFER_BIT);

    // 2. The world.
    const PixelArea area(view.screen, width, height);
    solidDrawer->Draw(view, solids, surroundings, quality, area);
    flatDrawer->Draw(particles, view);
    if (picture) picture->CopyToWindow(area, {view.screen, window.Width(), window.Height()});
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
