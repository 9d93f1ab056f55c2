#pragma once

#include <map>
#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/gui/layout/ScreenBottom.h"
#include "game/social/chat/Chat.h"

class ActivatedUpDownButton;
class AudioClip;
class ChatItem;
class ChatPage;
class ScrollableArea;
class TabControl;
class TextInput;

// The chat screen: a page and a tab for each room, and the text field.
class ChatController : public Component {
public:
    using ChatRoom = Tanks::Models::ChatRoom;
    static constexpr const char* UNKNOWN_AREA_NAME = "UNKNOWN";  // rooms with this name aren't shown

    Ref<ChatItem> chatMessageTemplate, requestToJoinClanTemplate, joinClanMessageTemplate;
    Ref<ScrollableArea> scrollArea;
    Ref<TextInput> messageInput;
    Ref<ActivatedUpDownButton> btnSend;
    Ref<TabControl> tabControl;
    Shared<AudioClip> clickSound;  // for new messages
    int messagesToShow = 100;      // per page
    int spacingBetweenMessages = 20;
    int maxMessageMeshXBound = 0;  // once the text is wider than this, the field accepts no more letters
    std::string nickNameDelimiter = ", ";

    std::map<ChatRoom, Ref<ChatPage>> chatRooms;
    Ref<ChatPage> currentChatPage;  // none before the first answer

    Ref<ChatPage> PageOf(ChatRoom room) const;
    void ChatDataReceived(const JsonPrefs& answer, ChatRoom askedFor);  // Unspecified: all rooms but the clan's
    void InitClanChatRoom(const Tanks::Models::Chat* chat);             // null if the player has no clan
    void RemoveChatRoom(ChatRoom room);

    void InsertNickName(const std::string& nickname);
    void SendChatMessage();
    void MessageRefused(const std::string& why);  // the game server has rejected the last message

    void WhenWoken() override;
    void EachFrame() override;
    void EachFrameLate() override;

    static constexpr int frameOrder = 1;  // after messageInput has handled the typing

private:
    void InitCommonRooms(const Tanks::Models::Chat& chat);
    bool Merge(const Tanks::Models::Room& room);  // true if there was a new message
    void ShowBan(long long end, bool always);
    void OnTabChanged(std::string name);
    void OnMessageChanged();
    void ReadKeys();

    ScreenBottom screenBottom;  // the chat is stretched down to it
    long long shownBanEnd = 0;  // the end of the ban that the player was last shown
    std::string sent;           // the last message
    bool userTyped = false;     // since the last message; a nickname alone can't be sent
    bool nickClicked = false;   // while a nickname is being inserted
};
