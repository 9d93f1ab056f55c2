#pragma once

#include "game/world/crash/CrashableObjectTree.h"

// A tree that removes itself should its fall ever leave it nowhere.
class CrashableObjectTreeNG : public CrashableObjectTree {
public:
    void EachPhysicsStep() override;
};
