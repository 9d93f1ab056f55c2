#pragma once

#include "game/world/crash/CrashTriggerBase.h"

// Breaks its scenery when that is shot.
class CrashTriggerShot : public CrashTriggerBase {
public:
    // Spare: nothing calls these.
    void ReceiveShot() { CallCrash({}); }
};
