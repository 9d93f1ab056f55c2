#pragma once

#include "game/world/crash/CrashTriggerBase.h"

// Breaks its scenery when anything enters its zone.
class CrashTriggerCollision : public CrashTriggerBase {
public:
    void WhenEntered(Ref<Collider> visitor) override { CallCrash(visitor); }
};
