#pragma once

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Tracked.h"

class SceneObject;

// Connects the client of the room server, Realtime(), to the scene: its callbacks reach components, and networked objects live and
// end with the room.
namespace Rooms {
void Start();  // call it when the settings are loaded, and again when they change; the rest happens in the host's network stage

// Components of these objects that are RealtimeListeners hear what the service reports.
void AddTarget(Ref<SceneObject> object);
void RemoveTarget(Ref<SceneObject> object);
void ClearTargets();

// The service's clock, which stands still within a frame. It advances by the frame's length, as everything that moves here does. Otherwise
// other players' objects would jitter against the camera whenever a frame is early or late.
double FrameClock();

bool ForgetIfGone(ViewId view);  // true if it was destroyed for all, or its owner left, before it was built here
}
