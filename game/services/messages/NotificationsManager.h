#pragma once

#include <set>
#include <vector>

#include "engine/objects/Component.h"
#include "game/gui/pages/IQueueablePage.h"
#include "game/services/messages/Notification.h"

// Shows the game server's messages one by one, when the main menu is idle. A message stays until one of its buttons is pressed, also when
// the hangar is left meanwhile.
class NotificationsManager : public Component, public IQueueablePage {
public:
    using Notification = Bravik::Notifications::Models::Notification;

    static inline Ref<NotificationsManager> Instance;
    static bool Dbg() { return Instance && Instance->debug; }
    static void Trace(const std::string& line);  // logs it, as an error, while `debug` is on

    Ref<SceneObject> notificationWindowTemplate, notificationWindowParentWrapper;
    bool debug = false;

    Event<> OnNotificationsChanged;

    void WhenWoken() override;
    void BeforeActivation() override;
    void Activated() override {}

    // Spare: nothing calls these.
    void TestFromEditor();  // two sample messages, for whoever works on the window
    const std::vector<Notification>& Notifications() const { return notifications; }  // that are unanswered, the shown one first

private:
    void ProcessNotifications();
    Routine ProcessNotificationsRoutine(std::vector<Notification> arrived);
    void NotificationsChangedHandler();
    void Remove(int id);

    std::vector<Notification> notifications;
    std::set<int> taken;  // ids of messages that this visit to the hangar shows; the profile names them until they are answered
};
