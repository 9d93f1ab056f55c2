#include "engine/drawing/scene/LensFlare.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/chip/PaintedPictures.h"

SCENE_CLASS(LensFlare, Component, brightness, size, colour)

Box LensFlare::Bounds() {
    return Box::Around(object.Position(), Vec3::One * size);
}

void LensFlare::AddTo(DrawList&, ParticleBatch& particles) {
    const PackedColour glow = PackedColour::Glowing(colour.WithAlpha(colour.a * brightness));
    particles.Add(PaintedPictures::Particles(),
                  {.position = object.Position(), .size = size, .part = PaintedPictures::Particle("glow"), .colour = glow});
}
