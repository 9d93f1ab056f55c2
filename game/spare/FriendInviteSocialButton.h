#pragma once

#include "game/social/accounts/SocialButton.h"

// Spare.
class FriendInviteSocialButton : public SocialButton {};
