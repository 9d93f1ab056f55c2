#pragma once

#include "game/world/crash/CrashTriggerBase.h"

// Breaks its scenery when it is shot, which BreakOnTheWay notices, but not when it is touched.
class CrashTriggerShot : public CrashTriggerBase {
public:
    // Spare: nothing calls these.
    void ReceiveShot() { CallCrash({}); }
};
