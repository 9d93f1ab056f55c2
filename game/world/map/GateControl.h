#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class AudioClip;

// A gate whose two doors slide apart when something comes near.
class GateControl : public Component {
public:
    bool addTrigger = true;                // adds a small zone in its middle; otherwise the scene has a GateTrigger for it
    Ref<SceneObject> leftDoor, rightDoor;  // either may be missing
    float travelDistance = 2.7f;
    float time = 1;             // seconds that the doors take
    Vec3 direction = Vec3::Up;  // the direction in which the right door opens, relative to the gate
    Shared<AudioClip> soundfxOpen, soundfxClose;

    // Both are ignored while the doors move. If something leaves at that moment, the gate stays open until the next visitor has passed.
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
