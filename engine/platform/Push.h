#pragma once

#include <string>

#include "engine/objects/Coroutine.h"
#include "engine/platform/PlatformService.h"

// The service that lets a phone show messages of a game that isn't running.
class Push : public PlatformService<Push> {
public:
    struct Registration {
        std::string token;
        std::string error;  // empty on success
    };

    virtual Task<Registration> Register(std::string appCode, std::string senderId);
    virtual std::string HardwareId() { return {}; }

    // Messages that the phone shows by itself, after so many seconds.
    virtual void ScheduleLocalNotification(const std::string& text, int seconds) {}
    virtual void ClearLocalNotifications() {}
};
