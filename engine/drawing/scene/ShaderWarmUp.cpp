#include "engine/drawing/scene/ShaderWarmUp.h"

#include "engine/drawing/DrawList.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/Veils.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/chip/PaintedPictures.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/models/ModelText.h"

namespace {

// Something to draw for which the renderer needs a shader of its own.
struct Sample {
    const char* shader;
    bool castsShadow = true;
    const char* picture = nullptr;  // the property that gets a picture
    bool sky = false, particles = false, fadesIn = false;
    bool glass = false;  // like things that would hide the player's vehicle
};

// The most common first.
constexpr Sample samples[] = {{.shader = "Lit"},
                              {.shader = "Lit", .castsShadow = false},
                              {.shader = "Camouflaged", .picture = "_MaskTex"},
                              {.shader = "Lit", .picture = "_MainTex"},
                              {.shader = "Lit", .sky = true},
                              {.shader = "Lit", .particles = true},
                              {.shader = "Blended"},
                              {.shader = "Glowing", .fadesIn = true},
                              {.shader = "Lit", .glass = true},
                              {.shader = "Camouflaged", .picture = "_MaskTex", .glass = true},
                              {.shader = "Unlit", .glass = true},
                              {.shader = "Vapour", .castsShadow = false}};

int waiting = 0;  // how many of these components are shown
size_t done = 0;  // samples drawn so far
}

void ShaderWarmUp::WhenEnabled() {
    ++waiting;
}

void ShaderWarmUp::WhenDisabled() {
    --waiting;
}

void ShaderWarmUp::Step(Renderer& renderer) {
    if (!waiting || done == std::size(samples)) return;
    const Sample& sample = samples[done++];
    constexpr Vec3 ahead{0, 0, 5};

    // 1. A box, on which its own shadow may fall, and whatever else the sample asks for.
    const auto box = ModelText::Read("box", "box size 4 4 4", "")[0].mesh;
    Material material(sample.shader);
    if (sample.picture) material.Texture(sample.picture, Texture::Load("camouflage1"));
    if (sample.fadesIn) material.Colour("_FadeIn", {});
    DrawList solids;
    solids.Add(*box, material, {ahead}, /*sortingOrder=*/0, sample.castsShadow);
    ParticleBatch particles;
    if (sample.particles) particles.Add(PaintedPictures::Particles(), {ahead});

    // 2. With any sky material, the renderer uses the shader for clouds. Surroundings and quality are set again before the world is drawn.
    renderer.surroundings = {.sky = Shared<Material>::Make("Reflective")};
    renderer.quality = QualityLevels::Drawing();
    const View view{.screen = {0.48f, 0.48f, 0.04f, 0.04f}, .background = sample.sky ? View::Background::Sky : View::Background::Kept};
    if (sample.glass) solids.Items().back().veil.opacity = Veils::Palest;
    renderer.Draw(view, solids, particles);
}
