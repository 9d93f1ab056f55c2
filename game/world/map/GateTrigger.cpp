#include "game/world/map/GateTrigger.h"

#include "engine/data/SceneClass.h"
#include "game/world/map/GateControl.h"

SCENE_CLASS(GateTrigger, Component, gate)

void GateTrigger::WhenEntered(Ref<Collider>) {
    gate->Open();
}

void GateTrigger::WhenLeft(Ref<Collider>) {
    gate->Close();
}
