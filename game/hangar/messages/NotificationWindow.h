#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/hangar/messages/Notification.h"

class ScrollableArea;
class TextMesh;
class UniAligner;

// A button of the window. It carries out the message's action, and reports the press to the game server.
class NotificationWindowButton : public Component {
public:
    Bravik::Notifications::Models::Button button{};  // this button's kind

    void Setup(const Bravik::Notifications::Models::ActionButton& asked, int id, Handler<> close);  // `id` is the message's
    void ClickedHandler();

private:
    void CallbackOnPress() const;

    Bravik::Notifications::Models::ActionButton actionButton;
    int notificationId = 0;
    Handler<> clickedAction;  // closes the message
};

// Shows one message: its header, picture, text and buttons, in the message's order.
class NotificationWindow : public Component {
public:
    static inline Ref<NotificationWindow> Instance;
    static void Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent);

    Ref<TextMesh> lblHeader, lblText;
    Ref<ScrollableArea> scrollableArea;
    float spaceBetweenButtons = 25;
    std::vector<Ref<NotificationWindowButton>> windowButtons;  // one of each kind
    Ref<UniAligner> buttonsUniAligner;

    void FillData(const Bravik::Notifications::Models::Notification& notification, const Handler<>& close);

private:
    void ShowPicture(const Shared<Texture>& texture);
    void ShowButtons(const Bravik::Notifications::Models::Notification& notification, const Handler<>& close);

    Ref<SceneObject> sprBackground;  // the message's picture
};
