/*
 * Opens the game server's web pages and keeps the player's clan in step with the loaded profile.
 * The methods that open a page go through Open, which notes the visit, and WhenFocused saves the
 * profile when the player returns. ReadClan runs on its two events and decides which page
 * OpenClansWebPage shows.
 */
#include "game/social/clans/ClansManager.h"

#include <map>

#include "engine/data/SceneClass.h"
#include "engine/web/WebAddress.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/JsonPrefs.h"

SCENE_CLASS(ClansManager, Component, OpenClansWebPage, OpenAccountManagementWebPage)

static const std::map<ClanPage, std::string> clansWebPagesRoutes = {{ClanPage::Info, "/public/profile/myClan"},
                                                                    {ClanPage::Search, "/public/profile/searchClans"},
                                                                    {ClanPage::Statistics, Http::Manager::ROUTE_PROFILE},
                                                                    {ClanPage::Contribution, "/public/profile/contribution"}};

std::string ClansManager::GetURL(ClanPage page, const std::optional<Tanks::Models::Clan>& clan) {
    // `at` throws for a page without a route, so a new ClanPage value needs an entry above. Search
    // with a clan named "Foxes" gives "/public/profile/searchClans/Foxes".
    return clansWebPagesRoutes.at(page) + (clan ? "/" + WebAddress::PathSegment(clan->name) : "");
}

void ClansManager::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &ClansManager::ReadClan);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &ClansManager::ReadClan);
}

void ClansManager::ReadClan() {
    const Json& info = ProfileInfo::clanInfoDict;
    // An empty dictionary means that the player has no clan, and this clears one that was read
    // earlier.
    ProfileInfo::Clan(info.empty() ? std::nullopt : std::optional(Tanks::Models::Clan::Create(JsonPrefs(info))));
}

void ClansManager::OpenClansWebPage() {
    Open(GetURL(ProfileInfo::Clan() ? ClanPage::Info : ClanPage::Search));
}

void ClansManager::OpenParticularClanWebPage(const Tanks::Models::Clan& clan) {
    Open(GetURL(ClanPage::Search, clan));
}

void ClansManager::OpenAccountManagementWebPage() {
    Open(GetURL(ClanPage::Statistics));
}

void ClansManager::OpenAccountManagementWebPageStatic() {
    if (Instance) Instance->OpenAccountManagementWebPage();
}

void ClansManager::Open(const std::string& path) {
    isSiteOpened = true;
    Http::Manager::OpenURL(path);
}

// The answer to saving the profile contains what the player changed in the browser.
void ClansManager::WhenFocused(bool focused) {
    // Losing the focus keeps the flag, because the exchange is then not reached. Regaining it
    // clears the flag, so one visit leads to one save.
    if (focused && std::exchange(isSiteOpened, false)) ProfileInfo::SaveToServer();
}
