#include "engine/drawing/Renderer.h"

#include <algorithm>
#include <cassert>
#include <cstring>
#include <utility>

#include "engine/device/Log.h"
#include "engine/drawing/FlatDrawer.h"
#include "engine/drawing/ImagePass.h"
#include "engine/drawing/SolidDrawer.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/PixelArea.h"
#include "engine/drawing/chip/SampledPicture.h"
#include "engine/drawing/chip/Window.h"
#include "engine/objects/Coroutine.h"

Renderer::Renderer(const Window& window) : window(window) {
    MakeDrawers();
}

Renderer::~Renderer() = default;

void Renderer::MakeDrawers() {
    // Delete the old ones first. A new context reuses their OpenGL names, so later they would delete objects that aren't theirs.
    solidDrawer.reset();
    flatDrawer.reset();
    smallPicture.reset();
    sampledPicture.reset();
    imagePass.reset();
    solidDrawer = std::make_unique<SolidDrawer>();
    flatDrawer = std::make_unique<FlatDrawer>();
    smallPicture = std::make_unique<SampledPicture>(0);
    context = Gl::context;

    // Use smooth edges, if this device can copy such a picture into its window.
    if (window.Samples() < 2) return;
    sampledPicture = std::make_unique<SampledPicture>(window.Samples());
    while (glGetError()) {  // ignore earlier errors
    }
    sampledPicture->DrawInto(window.Width(), window.Height());
    const PixelArea all(Rect::Unit, window.Width(), window.Height());
    sampledPicture->CopyBack(all, all);
    if (!glGetError()) return;
    Log::Warning("This device can't copy a smooth picture into its window; edges stay rough");
    sampledPicture.reset();
}

int Renderer::Width() const {
    return window.Width() * enlargement;
}

int Renderer::Height() const {
    return window.Height() * enlargement;
}

void Renderer::Begin() {
    if (context != Gl::context) MakeDrawers();
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    stale = true;
    hasWorld = false;
}

void Renderer::ClearOnce() const {
    if (std::exchange(stale, false)) glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::Draw(const View& view, const DrawList& solids, const ParticleBatch& particles, const Material* pass) {
    // A view that fills the window clears it by itself, after drawing its shadow maps. If it were cleared here, the graphics chip would
    // store the picture and load it again in between.
    if (view.screen == Rect::Unit && view.background != View::Background::Kept) stale = false;
    ClearOnce();

    // 1. Choose where to draw: into a small picture, a smooth one, or the window itself.
    const auto scaled = [&](int pixels) { return std::max(1, int(float(pixels) * quality.sharpness)); };
    const int width = scaled(Width()), height = scaled(Height());
    SampledPicture* picture = quality.sharpness < 1 ? smallPicture.get() : sampledPicture.get();
    if (picture) picture->DrawInto(width, height);
    if (picture && !std::exchange(hasWorld, true)) glClear(GL_COLOR_BUFFER_BIT);  // it still holds the last frame

    // 2. Draw the world, through the pass if there is one.
    const PixelArea area(view.screen, width, height);
    if (pass && !imagePass) imagePass = std::make_unique<ImagePass>();
    if (pass) imagePass->DrawInto(width, height);
    solidDrawer->Draw(view, solids, surroundings, quality, area);
    flatDrawer->Draw(particles, view);
    solidDrawer->DrawGlass();
    if (pass) imagePass->DrawBack(*pass, view);
    if (picture) picture->CopyBack(area, {view.screen, Width(), Height()});
}

void Renderer::Draw(const SpriteBatch& sprites) {
    ClearOnce();
    flatDrawer->Draw(sprites, Width(), Height());
}

Image Renderer::Enlarged(int scale, const std::function<void()>& draw) {
    assert(scale >= 1 && enlargement == 1);
    if (context != Gl::context) MakeDrawers();
    GLint largest = 0;
    glGetIntegerv(GL_MAX_RENDERBUFFER_SIZE, &largest);
    if (scale > largest / std::max(Width(), Height())) return {};

    enlargement = scale;
    const Finally restore{[this] { enlargement = 1; }};
    SampledPicture canvas(0);  // OpenGL draws into the window again when this is deleted
    canvas.DrawInto(Width(), Height());
    draw();
    return Screenshot();
}

Image Renderer::Screenshot() const {
    ClearOnce();
    Image read(Width(), Height()), image(read.width, read.height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, read.width, read.height, GL_RGBA, GL_UNSIGNED_BYTE, read.pixels.data());

    // OpenGL gives the lowest row first. The window's alpha means nothing, so the image is made opaque.
    for (int y = 0; y < image.height; y++) std::memcpy(image.At(0, y), read.At(0, image.height - 1 - y), size_t(image.width) * 4);
    for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
    return image;
}
