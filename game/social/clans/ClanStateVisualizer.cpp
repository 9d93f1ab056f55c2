/*
 * Remembers a clan row's state flags and passes them to the base class with the row's list of
 * states.
 */
#include "game/social/clans/ClanStateVisualizer.h"

#include "engine/data/SceneClass.h"

SCENE_RECORD(VisualStateOfClan, states, sceneObjectsToSetActive)
SCENE_CLASS(ClanStateVisualizer, Component, States)

void ClanStateVisualizer::SetState(ClanVisualState flags) {
    clanState = flags;
    StateVisualizer::SetState(flags, States);
}
