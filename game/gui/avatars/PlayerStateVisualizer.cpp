/*
 * Remembers the flags and applies them to the rules in `States` through the base class.
 */
#include "game/gui/avatars/PlayerStateVisualizer.h"

#include "engine/data/SceneClass.h"

SCENE_RECORD(VisualStateOfPlayer, states, sceneObjectsToSetActive)
SCENE_CLASS(PlayerStateVisualizer, Component, States)

void PlayerStateVisualizer::SetState(PlayerVisualState flags) {
    playerState = flags;
    StateVisualizer::SetState(flags, States);
}
