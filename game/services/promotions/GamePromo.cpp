#include "game/services/promotions/GamePromo.h"

#include "engine/device/Device.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

GamePromo GamePromo::fromDictionary(const Json& dict) {
    const JsonPrefs prefs(dict);
    GamePromo promo;
    promo.GameId = HelpTools::GetParsedEnumValue(prefs.ValueString("id"), Game::Undefined, {.showWarning = true});
    prefs.Read("texture", promo.Texture);
    prefs.Read("googleBundleId", promo.GoogleBundleId);
    prefs.Read("amazonBundleId", promo.AmazonBundleId);
    prefs.Read("displayName", promo.Name);
    prefs.Read("wsaPdpId", promo.WsaPdpId);
    prefs.Read("iosId", promo.IosId);
    prefs.Read("iosScheme", promo.IosScheme);
    prefs.Read("macId", promo.MacId);
    for (const auto& [network, address] : prefs.ValueObjectDict("webUrls").items())
        promo.webUrls[HelpTools::GetParsedEnumValue(network, SocialPlatform::Undefined, {.showWarning = true})] = address;
    return promo;
}

// AmazonBuild isn't an edition. It marks a build for Amazon's store.
static const std::string& PackageOf(const GamePromo& promo) {
    return GameData::IsGame(Game::AmazonBuild) ? promo.AmazonBundleId : promo.GoogleBundleId;
}

bool GamePromo::IsOfferedHere() const {
    if (GameId == GameData::ClearGameFlags(GameData::CurrentGame)) return false;
    switch (Device::Platform()) {
        case Device::RuntimePlatform::Android:
            return !PackageOf(*this).empty();
        case Device::RuntimePlatform::IPhone:
            return !IosId.empty();
        case Device::RuntimePlatform::WebPlayer:
            return !webUrls.empty();
        case Device::RuntimePlatform::Mac:
            return !MacId.empty();
        default:
            return true;
    }
}

// Apart from web pages, this can only open Android's stores. The other stores' ids only tell where a game is offered.
void GamePromo::OpenApp() const {
    if (const auto page = webUrls.find(SocialLogin::Platform()); SocialLogin::IsWebPlatform() && page != webUrls.end())
        return HelpTools::OpenURL(page->second);

    // 1. The game itself.
    const std::string& package = PackageOf(*this);
    if (Device::PackageInstalled(package)) {
        DT::Log("Intent was found, launching activity");
        if (Device::StartPackage(package)) return;
    }
    DT::Log("Launch Intent not found. Sending user to market");
    if (GameData::IsGame(Game::AmazonBuild)) return HelpTools::OpenURL("amzn://apps/android?p=" + package);

    // 2. Its store page: in the store's own app, otherwise in any app that opens "market:" addresses, otherwise as a link.
    const std::string store = "com.android.vending", page = "market://details?id=" + package;
    if (Device::PackageInstalled(store)) {
        DT::Log("Play Store Intent was found, opening Play Store activity");
        if (Device::StartPackage(store, "com.google.android.finsky.activities.LaunchUrlHandlerActivity", page)) return;
    }
    DT::Log("Play Store wasn't started, launching market Intent");
    if (!Device::StartPackage({}, {}, page)) HelpTools::OpenURL(page);
}
