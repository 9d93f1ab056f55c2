#pragma once

#include "engine/objects/Component.h"
#include "game/social/vk/VkUser.h"

class Avatar;
class LayoutBox;
class ObjectRenderer;
class TextMesh;

// A row with one of the player's friends in VK, and an invite button.
class FriendToInvite : public Component {
public:
    Ref<TextMesh> Name;
    Ref<Avatar> avatar;
    Ref<LayoutBox> layout;           // gives the row's height; may be missing
    Ref<ObjectRenderer> bgRenderer;  // gives the height if `layout` is missing

    float Height() const;
    void Init(const Vkontakte::VkUser& shown);
    void Invite();

    // Spare: nothing calls these.
    const Vkontakte::VkUser& Friend() const { return user; }

private:
    Vkontakte::VkUser user;
};
