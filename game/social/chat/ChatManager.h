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

// The hangar's chat. It creates the screen, polls the game server while that is open, and sends the player's messages.
class ChatManager : public Component {
public:
    static inline Ref<ChatManager> Instance;

    Ref<SceneObject> templateContainer, chatTemplate;
    float downloadInvocationRepeatRate = 5;  // seconds
    Ref<ChatController> chatController;      // set once the hangar has started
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

    Ref<SceneObject> chat;        // the chat's screen
    bool firstInvocation = true;  // the first poll doesn't wait for the screen to open
};
