#pragma once

#include "engine/objects/Component.h"

class PushwooshRequestManager;

// Has a kind of phone show the messages that PushNotifications plans.
struct IPusher {
    virtual ~IPusher() = default;
    virtual void SchedulingLocalNotifications() = 0;
    virtual void RemovingOldNotifications() = 0;
};

class AndroidPusher : public Component, public IPusher {
public:
    void SchedulingLocalNotifications() override;
    void RemovingOldNotifications() override;
};

// Registers the device for the maker's messages. When the player leaves the hangar for something else, it has the phone call him
// back: for a delivered module, a full tank, the next daily bonus.
class PushNotifications : public Component {
public:
    static inline Ref<PushNotifications> Instance;
    static inline bool IsPushWooshInitialized = false, IsScheduled = false;
    static inline int ModuleUpgradeRemain = -1, DailyBonusRemain = -1;  // seconds, as of the last scheduling; -1: no notification

    Ref<PushwooshRequestManager> pwRequestManager;

    static void ScheduleLocalNotifications();  // does nothing outside a hangar that is ready
    static bool SendFuelNotification();
    static int GetModuleUpgradeRemain();
    static int GetDailyBonusRemain();

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void WhenPaused(bool paused) override;

    // Spare: nothing calls these.
    static Ref<PushwooshRequestManager> PwRequestManager();

private:
    Routine PushwooshInit();
    void OnPushwooshInitialized();
    static void SettingLocalNotifications();  // ScheduleLocalNotifications, once it is clear that it may
    static void RemoveLocalNotification();    // all of them

    static inline Ref<IPusher> localPusher;
};
