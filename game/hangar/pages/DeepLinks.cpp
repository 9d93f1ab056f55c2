#include "game/hangar/pages/DeepLinks.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Scenes.h"
#include "engine/platform/SocialKit.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/pages/HangarController.h"
#include "game/options/GameData.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/sound/VoiceEventKey.h"

SCENE_CLASS(DeepLinks, Component)

// Only this kit knows the link that started the game.
static SocialKit& Kit() {
    return SocialKit::Of(SocialKit::Network::Facebook);
}

static std::string HostOf(const std::string& address) {
    const size_t scheme = address.find("://");
    if (scheme == address.npos) return {};
    const std::string rest = address.substr(scheme + 3);
    return rest.substr(0, rest.find_first_of(":/?#"));
}

static void Follow(const std::string& host) {
    static const std::map<std::string, std::string> pages{
        {"bank", "Bank"}, {"garage", "VehicleShopWindow"}, {"patterns", "PatternShop"}, {"decals", "DecalShop"}};
    if (const auto page = pages.find(host); page != pages.end())
        GUIPager::SetActivePage(page->second);
    else if (host == "sales" && GameData::IsSaleGoing())
        GUIPager::SetActivePage("SpecialOffersPage", {.VoiceEventId = int(VoiceEventKey::OffersEnter)});
}

void DeepLinks::WhenWoken() {
    Instance = this;
    object.KeepAcrossScenes();
    Scenes::activeChanged += {this, &DeepLinks::OnActiveSceneChanged};
}

void DeepLinks::OnActiveSceneChanged() {
    if (linkProcessed || !Kit().IsInitialized() || !GameData::IsHangarScene()) return;
    constexpr int afterAllOthers = Dispatcher::PRIORITY_COUNT - 1;
    if (HangarController::IsReady())
        Run(GetAppLink());
    else
        Dispatcher::Subscribe(EventId::AfterHangarInit, this, &DeepLinks::HangarInitHandler, afterAllOthers);
}

void DeepLinks::HangarInitHandler() {
    Dispatcher::Unsubscribe(EventId::AfterHangarInit, this, &DeepLinks::HangarInitHandler);
    Run(GetAppLink());
}

Routine DeepLinks::GetAppLink() {
    const std::string link = co_await Kit().AppLink();
    linkProcessed = true;
    if (HangarController::IsReady()) Follow(HostOf(link));
}
