#include "game/social/clans/ClansManager.h"

#include "engine/data/SceneClass.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/social/clans/Clan.h"

SCENE_CLASS(ClansManager, Component)

void ClansManager::OpenClansWebPage() {
    Http::Manager::OpenURL(std::string(Http::Manager::ROUTE_PROFILE) + (ProfileInfo::Clan() ? "myClan" : "searchClans"));
}

void ClansManager::OpenAccountManagementWebPageStatic() {
    if (Instance) Http::Manager::OpenURL(Http::Manager::ROUTE_PROFILE);
}
