#pragma once

#include "game/world/crash/CrashTriggerBase.h"

// Breaks its scenery only when it is shot, not when it is touched.
class CrashTriggerShot : public CrashTriggerBase {
public:
    // Spare: nothing calls these.
    void ReceiveShot() { CallCrash({}); }
};
