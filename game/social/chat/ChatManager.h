#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Coroutine.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/social/chat/ChatRoom.h"

class ActivatedUpDownButton;
class ChatController;
namespace Http {
class Request;
}

// The hangar's chat: makes its screen, asks the game server for news while that is open, and sends what the player writes.
class ChatManager : public Component {
public:
    static inline Ref<ChatManager> Instance;

    Ref<SceneObject> templateContainer, chatTemplate;
    float downloadInvocationRepeatRate = 5;  // seconds
    Ref<ChatController> chatController;      // once the hangar has started
    Ref<ActivatedUpDownButton> chatToggleButton;

    void OnChatButtonClicked();
    void LoadChatMessages();
    void LoadClanMessages();
    void SendChatMessage(const std::string& text, Tanks::Models::ChatRoom room);

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    enum class Errand { Load, Send };

    void Start();
    void OnClanChanged();
    void AddLastId(Http::Request& request, const std::string& field, Tanks::Models::ChatRoom room) const;
    Task<> Exchange(Shared<Http::Request> request, Tanks::Models::ChatRoom room, Errand errand);

    Ref<SceneObject> chat;        // its screen
    bool firstInvocation = true;  // the first poll doesn't wait for the screen to open
};
