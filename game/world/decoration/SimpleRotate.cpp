#include "game/world/decoration/SimpleRotate.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(SimpleRotate, Component, selectedAxis, speed)

void SimpleRotate::BeforeFirstFrame() {
    axis = selectedAxis == RotationAxis::Xaxis ? Vec3::Right : selectedAxis == RotationAxis::Yaxis ? Vec3::Up : Vec3::Forward;
}

void SimpleRotate::EachFrame() {
    MiscTools::Turn(object, axis * (Now::frameTime * speed));
}
