#pragma once

#include "engine/platform/Push.h"

// Registers with the stand-in server. A computer shows no notifications, so they are only reported to that server.
class StandInPush : public Push {
public:
    Task<Registration> Register(std::string appCode, std::string senderId) override;
    std::string HardwareId() override;
    void ScheduleLocalNotification(const std::string& text, int seconds) override;
    void ClearLocalNotifications() override;
};
