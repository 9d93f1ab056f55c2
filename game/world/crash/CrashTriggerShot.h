#pragma once

#include "game/world/crash/CrashTriggerBase.h"

// Breaks its scenery only when a shot flies through it (`BreakOnTheWay` of its base), not when it is touched.
class CrashTriggerShot : public CrashTriggerBase {
public:
    // Spare: nothing calls these.
    void ReceiveShot() { CallCrash({}); }
};
