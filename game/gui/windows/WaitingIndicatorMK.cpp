#include "game/gui/windows/WaitingIndicatorMK.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(WaitingIndicatorMK, WaitingIndicatorBase, rotateSmoothlyPause, rotateSmoothlyAngle)

void WaitingIndicatorMK::EachPhysicsStep() {
    if (!IsTurning()) return;
    pause += Now::physicsStep;
    if (pause < rotateSmoothlyPause) return;
    pause = 0;
    Turn(rotateSmoothlyAngle);
}
