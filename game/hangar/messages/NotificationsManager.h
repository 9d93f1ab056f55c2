#pragma once

#include <set>
#include <vector>

#include "engine/objects/Component.h"
#include "game/gui/pages/IQueueablePage.h"
#include "game/hangar/messages/Notification.h"

// Shows the game server's messages one by one while the main menu is idle. A message stays until one of its buttons is pressed, even if the
// player leaves the hangar in the meantime.
class NotificationsManager : public Component, public IQueueablePage {
public:
    using Notification = Bravik::Notifications::Models::Notification;

    static inline Ref<NotificationsManager> Instance;
    static bool Dbg() { return Instance && Instance->debug; }
    static void Trace(const std::string& line);  // while `debug` is on, logs it as an error, so it stands out

    Ref<SceneObject> notificationWindowTemplate, notificationWindowParentWrapper;
    bool debug = false;

    Event<> OnNotificationsChanged;

    void WhenWoken() override;
    void BeforeActivation() override;
    void Activated() override {}

    // Spare: nothing calls these.
    void TestFromEditor();  // shows two sample messages, for working on the window
    const std::vector<Notification>& Notifications() const { return notifications; }  // the unanswered ones, with the one on screen first

private:
    void ProcessNotifications();
    Routine ProcessNotificationsRoutine(std::vector<Notification> arrived);
    void NotificationsChangedHandler();
    void Remove(int id);

    std::vector<Notification> notifications;
    std::set<int> taken;  // ids of messages queued during this visit to the hangar; the profile lists them until they are answered
};
