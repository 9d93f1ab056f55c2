#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Now.h"

// Stand-in: rocks a tank's body when it fires, starts and stops. So far only what its suspension asks of it.
class TankAnimationController : public Component {
public:
    double lastClipEnds = 0;  // in game time
    bool IsPlaying() const { return Now::time < lastClipEnds; }
};
