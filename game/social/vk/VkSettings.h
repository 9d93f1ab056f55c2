#pragma once

#include <map>
#include <string>

namespace Vkontakte {
// The game's settings for VK, from resources/VkSettings.json.
struct VkSettings {
    static constexpr const char* VkSettingsAssetName = "VkSettings";

    static VkSettings& Instance();
    static std::string& MobileAppId() { return Instance().mobileAppId; }
    static std::string& GameGroupId() { return Instance().gameGroupId; }
    static std::string& VkGamingGroupId() { return Instance().vkGamingGroupId; }

    std::string mobileAppId = "0", gameGroupId = "0";
    std::string vkGamingGroupId = "0";  // the network's own community for players

    // Spare: nothing reads these.
    static std::string& WinPhoneProductId() { return Instance().winPhoneProductId; }
    std::string winPhoneProductId;
    std::map<int, std::string> achievementImgIds;
};
}
