/*
 * Reads the settings asset once, at the first call of Instance, and keeps the result until the
 * program ends.
 */
#include "game/social/vk/VkSettings.h"

#include "game/social/networks/NetworkTools.h"

Vkontakte::VkSettings& Vkontakte::VkSettings::Instance() {
    // The lambda fills a local object first, so no caller can see half-read settings.
    static VkSettings instance = [] {
        VkSettings settings;
        const JsonPrefs asset = NetworkTools::SettingsAsset(VkSettingsAssetName);
        asset.Read("mobileAppId", settings.mobileAppId);
        asset.Read("gameGroupId", settings.gameGroupId);
        asset.Read("vkGamingGroupId", settings.vkGamingGroupId);
        asset.Read("winPhoneProductId", settings.winPhoneProductId);
        return settings;
    }();
    return instance;
}
