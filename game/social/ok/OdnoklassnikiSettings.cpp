#include "game/social/ok/OdnoklassnikiSettings.h"

#include "game/social/networks/NetworkTools.h"

namespace SocialNetworks {
OdnoklassnikiSettings& OdnoklassnikiSettings::Instance() {
    static OdnoklassnikiSettings instance = [] {
        OdnoklassnikiSettings settings;
        const JsonPrefs asset = NetworkTools::SettingsAsset("OkSettings");
        asset.Read("gameGroupId", settings.gameGroupId);
        asset.Read("baseUrlForPostImages", settings.baseUrlForPostImages);
        return settings;
    }();
    return instance;
}

bool IsMemberStatus(const std::string& status) {
    return status == "ACTIVE" || status == "BLOCKED" || status == "MODERATOR" || status == "ADMIN";
}
}
