#pragma once

#include <string>

namespace SocialNetworks {
// The game's settings for Odnoklassniki, from resources/OkSettings.json.
struct OdnoklassnikiSettings {
    static OdnoklassnikiSettings& Instance();
    static std::string& GameGroupId() { return Instance().gameGroupId; }
    static std::string& BaseUrlForPostImages() { return Instance().baseUrlForPostImages; }

    std::string gameGroupId = "0";           // the group that players see; joining GameGroup("ok") of NetworkTools is rewarded
    std::string baseUrlForPostImages = "0";  // "level/7.png" is appended
};

bool IsMemberStatus(const std::string& status);  // a user's status in a group; blocked users are still members
}
