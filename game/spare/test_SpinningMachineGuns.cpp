/*
 * Scales the turn by the frame time, so 360 means one turn a second at any frame rate.
 */
#include "game/spare/test_SpinningMachineGuns.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(test_SpinningMachineGuns, Component, speed)

void test_SpinningMachineGuns::EachFrame() {
    MiscTools::Turn(object, speed * Now::frameTime);
}
