#pragma once

#include "engine/objects/Component.h"

class PushwooshRequestManager;

// Shows, on one kind of phone, the notifications that PushNotifications plans.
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

// Registers the device for the developers' push messages. When the player leaves the hangar for another app, it schedules notifications
// that call them back: for a delivered module, a full tank, or the next daily bonus.
class PushNotifications : public Component {
public:
    static inline Ref<PushNotifications> Instance;
    static inline bool IsPushWooshInitialized = false, IsScheduled = false;
    static inline int ModuleUpgradeRemain = -1, DailyBonusRemain = -1;  // seconds, as of the last scheduling; -1: no notification

    Ref<PushwooshRequestManager> pwRequestManager;

    static void ScheduleLocalNotifications();  // also called before the game quits; does nothing unless the hangar is ready
    static bool SendFuelNotification();        // sends nothing, but says whether one is to be scheduled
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
    static void SettingLocalNotifications();  // the part of ScheduleLocalNotifications after its checks
    static void RemoveLocalNotification();    // removes all of them

    static inline Ref<IPusher> localPusher;
};
