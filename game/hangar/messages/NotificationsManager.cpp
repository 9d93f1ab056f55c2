#include "game/hangar/messages/NotificationsManager.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/web/WebRequest.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/messages/NotificationWindow.h"
#include "game/link/profile/ProfileInfo.h"

SCENE_CLASS(NotificationsManager, Component, notificationWindowTemplate, notificationWindowParentWrapper, debug, TestFromEditor)

namespace {
constexpr const char* pageName = "NotificationWindow";

Shared<Texture> DownloadFinished(const WebRequest& download) {
    NotificationsManager::Trace("Notification.DownloadFinished!");
    Image picture = Image::Decode(std::as_bytes(std::span(download.Body())));
    if (download.Error().empty() && picture.width > 0) return Shared<Texture>::Make(download.Address(), std::move(picture));
    DT::LogError("Notification.DownloadFinished error: {0}", download.Error().empty() ? "it is no picture" : download.Error());
    return {};
}
}

void NotificationsManager::Trace(const std::string& line) {
    if (Dbg()) DT::LogError("{0}", line);
}

void NotificationsManager::WhenWoken() {
    Instance = this;
    OnNotificationsChanged += {this, &NotificationsManager::NotificationsChangedHandler};
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &NotificationsManager::ProcessNotifications);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &NotificationsManager::ProcessNotifications);
}

void NotificationsManager::ProcessNotifications() {
    Trace("ProcessNotifications(), ProfileInfo.notificationsList: " + ProfileInfo::notificationsList.dump());
    if (!ProfileInfo::notificationsList.is_array()) return;
    std::vector<Notification> arrived = Bravik::Notifications::Models::NotificationsModel(ProfileInfo::notificationsList).notifications;
    std::erase_if(arrived, [this](const Notification& one) { return !taken.insert(one.id).second; });
    if (!arrived.empty()) Run(ProcessNotificationsRoutine(std::move(arrived)));
}

// All pictures are downloaded in parallel. The messages keep their order and appear together.
Routine NotificationsManager::ProcessNotificationsRoutine(std::vector<Notification> arrived) {
    Trace("ProcessNotificationsRoutine()");
    std::vector<WebRequest> downloads;
    for (const Notification& notification : arrived)
        downloads.push_back(notification.imageUri.empty() ? WebRequest() : WebRequest::Get(notification.imageUri, {}, {.bytes = 4 << 20}));

    for (size_t index = 0; index < arrived.size(); ++index) {
        Notification& notification = arrived[index];
        Trace("Got notification: " + notification.ToString());
        if (downloads[index]) {
            co_await downloads[index];
            notification.texture = DownloadFinished(downloads[index]);
        }
        notifications.push_back(notification);
        Trace("Notification added: " + notification.ToString());
    }
    OnNotificationsChanged();
}

void NotificationsManager::NotificationsChangedHandler() {
    Trace("NotificationsChangedHandler()");
    if (GUIPager::ActivePageName() != pageName) {
        if (!notifications.empty() && !GUIPager::QueueContainsPage(pageName)) GUIPager::EnqueuePage(pageName, {.AddToHistory = false});
    } else if (!notifications.empty()) {
        BeforeActivation();
    } else {
        GUIPager::ToMainMenu();
        NotificationWindow::Instance->object.Destroy();
    }
}

void NotificationsManager::BeforeActivation() {
    if (notifications.empty()) return;
    if (!NotificationWindow::Instance) NotificationWindow::Instantiate(notificationWindowTemplate, notificationWindowParentWrapper);
    const Notification& first = notifications.front();
    Trace("Showing notification: " + first.ToString());
    NotificationWindow::Instance->FillData(first, {this, [this, id = first.id] { Remove(id); }});
}

// If the answer doesn't reach the game server, the next visit to the hangar shows the message again: some messages bring a reward, which
// the server only gives for the answer.
void NotificationsManager::Remove(int id) {
    std::erase_if(ProfileInfo::notificationsList.get_ref<Json::array_t&>(), [id](const Json& one) { return Notification(one).id == id; });
    std::erase_if(notifications, [id](const Notification& one) { return one.id == id; });
    OnNotificationsChanged();
}

void NotificationsManager::TestFromEditor() {
    ProfileInfo::notificationsList = Json::parse(R"({"Notifications": [
        {"id": -1, "header": "With a picture", "text": "A sample", "imageUri": "https://pictures.example/sample.png",
         "buttons": [{"button": "Close"}, {"button": "Action", "action": {"type": "Page", "location": "Bank", "tab": "Vip"}}]},
        {"id": -2, "header": "Without one", "text": "Another sample", "buttons": [{"button": "Close"}]}]})")
        [ProfileInfo::notificationsJsonObjectName];
    Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
}
