#pragma once

#include "game/world/crash/CrashableObjectTree.h"

// A tree that removes itself if physics ever gives it a position that isn't a number.
class CrashableObjectTreeNG : public CrashableObjectTree {
public:
    void EachPhysicsStep() override;
};
