#pragma once

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Tracked.h"

class SceneObject;

// Joins the service of the battle rooms, Realtime(), to the scene: its callbacks reach components, and networked objects
// live and end with the room.
namespace Rooms {
void Start();  // when the settings are loaded, and again with others; then the host's network stage does the work

// The components of these objects that are RealtimeListeners hear what the service reports.
void AddTarget(Ref<SceneObject> object);
void RemoveTarget(Ref<SceneObject> object);
void ClearTargets();

// The service's clock as it stands for this whole frame. It advances by the frame's length, as all that moves here does, so that
// what others tell doesn't shiver against the camera when a frame comes early or late.
double FrameClock();

bool ForgetIfGone(ViewId view);  // true: destroyed for all, or its owner has left, before it was built here
}
