/*
 * Turns the fan's first child at a steady rate and, if a template is set, places a copy of it at
 * the fan.
 */
#include "game/world/decoration/FanControl.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(FanControl, Component, speed, axis, particleSystemTemplate)

void FanControl::BeforeFirstFrame() {
    // The fan must have at least one child.
    child = object.Children().at(0);
    if (!particleSystemTemplate) return;
    const auto draught = particleSystemTemplate->Copy(&object);
    draught->pose.position = {};
    draught->pose.rotation = child->pose.rotation;
}

void FanControl::EachFrame() {
    // Scaled by the frame time, so the frame rate doesn't matter: a speed of 90 turns 1.8 degrees
    // in 0.02 s.
    if (child) MiscTools::Turn(*child, {Now::frameTime * speed, 0, 0});
}
