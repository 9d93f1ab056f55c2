#pragma once

#include "game/social/accounts/SocialButton.h"

class FriendInviteSocialButton : public SocialButton {};
