#pragma once

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Tracked.h"

class SceneObject;

// Joins the service of the battle rooms, Realtime(), to the scene: its callbacks reach components, and networked objects
// live and end with the room.
namespace Rooms {
void Start();  // once, when the settings are loaded; from then on the host's network stage does the work

// The components of these objects that are RealtimeListeners hear what the service reports.
void AddTarget(Ref<SceneObject> object);
void RemoveTarget(Ref<SceneObject> object);
void ClearTargets();

bool IsGone(ViewId view);  // destroyed for all, or its owner has left, before it was built here
}
