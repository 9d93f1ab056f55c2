#include "game/world/decoration/SpinningObject.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(SpinningObject, Component, speed)

void SpinningObject::EachFrame() {
    MiscTools::Turn(object, speed * Now::frameTime);
}
