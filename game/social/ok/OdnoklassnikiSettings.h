#pragma once

#include <string>

namespace SocialNetworks {
// The game in Odnoklassniki: resources/OkSettings.json.
struct OdnoklassnikiSettings {
    static OdnoklassnikiSettings& Instance();
    static std::string& GameGroupId() { return Instance().gameGroupId; }
    static std::string& BaseUrlForPostImages() { return Instance().baseUrlForPostImages; }

    std::string gameGroupId = "0";
    std::string baseUrlForPostImages = "0";  // "level/7.png" follows
};

bool IsMemberStatus(const std::string& status);  // of a user in a group there; who is blocked is still a member
}
