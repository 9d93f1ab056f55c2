#include "game/spare/ScanTest.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/objects/Now.h"

SCENE_CLASS(ScanTest, Component, intensity, distance, size, ScanColor)

static constexpr float Speed = 100, Nearest = 1, Farthest = 335;

void ScanTest::WhenWoken() {
    material = Shared<Material>::Make("Hidden/Scan");
}

void ScanTest::WhenEnabled() {
    object.Get<Camera>()->imagePass = material;
}

void ScanTest::WhenDisabled() {
    if (const auto camera = object.Get<Camera>()) camera->imagePass = {};  // the camera may be destroyed first
}

void ScanTest::EachFrameLate() {
    distance += Speed * Now::frameTime;
    if (distance > Farthest) distance = Nearest;
    material->Float("_Intensity", intensity);
    material->Float("_Distance", distance);
    material->Colour("_ScanColor", ScanColor);
    material->Float("_Size", size);
}
