#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class AudioClip;

// A gate whose two doors slide apart for whoever comes near.
class GateControl : public Component {
public:
    bool addTrigger = true;                // a small zone in its middle; else the scene has a GateTrigger for it
    Ref<SceneObject> leftDoor, rightDoor;  // either may be missing
    float travelDistance = 2.7f;
    float time = 1;             // seconds of a movement
    Vec3 direction = Vec3::Up;  // in which the right door opens, in the gate's frame
    Shared<AudioClip> soundfxOpen, soundfxClose;

    // Both are ignored while the doors move: who leaves just then leaves the gate open until the next one has passed.
    void Open();
    void Close();
    bool IsOpen() const { return open; }

    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    void RemoveChildren();
    void Reset();  // takes its first two children as doors

private:
    Routine Move(bool opening);

    Vec3 closedLeft, closedRight, openLeft, openRight;  // in the world
    bool open = false, inTransition = false;
};
