#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Handler.h"

// What the server link and the profile ask of subjects that aren't there yet, by the names that those will have. Whoever
// brings one includes it where its stand-in is used, and takes that out of here.
namespace StandIns {
// SocialSettings
std::vector<std::pair<std::string, std::string>> GetAuthParams();
bool HasAvailableSocialServices();
extern Event<> OnLastInviteChanged;

// RewardedVideoController
bool ServiceHasAds();
}
