#pragma once

#include "engine/objects/Component.h"

class Avatar;
class TextMesh;
struct ISocialService;

// Name and picture of the user who is logged in to a network.
class SocialUserInfoView : public Component {
public:
    Ref<Avatar> avatar;
    Ref<TextMesh> nameLabel;

    void Initialize(Ref<ISocialService> service);
};
