#include "game/spare/FriendInviteSocialButton.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(FriendInviteSocialButton, SocialButton)
