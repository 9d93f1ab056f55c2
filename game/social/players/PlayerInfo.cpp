#include "game/social/players/PlayerInfo.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/avatars/Avatar.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/social/clans/ClanEmblems.h"
#include "game/social/clans/ClansManager.h"
#include "game/social/friends/FriendsManager.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/players/ShownLevel.h"

SCENE_CLASS(PlayerInfo, Component, nicknameValueLabel, levelValueLabel, statusValueLabel, countryValueLabel, regionValueLabel,
            tanksValueLabel, battlesCountValueLabel, maxKillsInARowValueLabel, shootsValueLabel, hitsValueLabel, accuracyValueLabel,
            fragsValueLabel, mileageValueLabel, deathsValueLabel, clanName, clanIco, avatar, btnFriend, btnUnfriend, clanInfoBtn, Close,
            Friend, Unfriend, ShowClanInfo)

namespace {
constexpr char PLAYER_KEY[] = "player", EXPERIENCE_KEY[] = "experience", VEHICLES_KEY[] = "tanks", FRIENDSHIP_STATUS_KEY[] = "isFriend",
               BATTLE_STATS_KEY[] = "battleStats", COUNTRY_KEY[] = "country", REGION_KEY[] = "region";

std::string NoDataCaption() {
    return Localizer::GetText("NoData");
}

// Morkane shows the number alone.
std::string LevelText(int experience) {
    if (experience < 0) return "";
    return Format("{0} {1}", ShownLevel(experience), GameData::IsGame(Game::Morkane) ? "" : Localizer::GetText("Level"));
}

std::string VehicleNames(const JsonPrefs& info) {
    const size_t count = info.ValueObjectList(VEHICLES_KEY).size();
    if (count == 0) return NoDataCaption();

    std::string names;
    for (size_t i = 0; i < count; ++i) {
        const std::string id = info.ValueString(Format("{0}/{1}", VEHICLES_KEY, i));
        for (const auto& vehicle : GameData::vehiclesSortedByPosition)
            if (std::to_string(vehicle->id) == id) names += (names.empty() ? "" : ", ") + vehicle->vehicleName;
    }
    return names;
}
}

void PlayerInfo::Show(int playerId, const std::string& nickname) {
    id = playerId;
    Load(playerId, nickname);
}

Task<> PlayerInfo::Load(int playerId, std::string nickname) {
    const auto request = Http::Manager::CreateRequest("/player/info");
    request->Form.Add("playerId", std::to_string(playerId));
    const std::string page = GUIPager::ActivePageName();
    const auto response = co_await Http::Manager::Send(request);
    if (!Alive() || playerId != id || GUIPager::ActivePageName() != page) co_return;  // the player has moved on meanwhile

    const Json* found = response->HaveErrors ? nullptr : response->Prefs.ValueObjectDict(PLAYER_KEY, nullptr);
    if (!found) co_return MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("PlayerInfoLoadingError"));

    const JsonPrefs info(*found);
    player = Tanks::Models::Player::Create(info);
    player.id = playerId;
    GUIPager::SetActivePage("PlayerInfo");
    Fill(info, nickname);
    if (ScoresController::Instance) ScoresController::Instance->UpdatePlayer(player);  // its rows may be older
}

void PlayerInfo::Fill(const JsonPrefs& info, const std::string& nickname) {
    nicknameValueLabel->text = nickname;
    levelValueLabel->text = LevelText(info.ValueInt(EXPERIENCE_KEY, -1));
    statusValueLabel->text = Localizer::GetText(player.IsOnline() ? "OnlineStatus" : "OfflineStatus");
    countryValueLabel->text = info.ValueString(COUNTRY_KEY, NoDataCaption());
    regionValueLabel->text = info.ValueString(REGION_KEY, NoDataCaption());
    tanksValueLabel->text = VehicleNames(info);
    avatar->Init(player);
    avatar->DownloadAvatar();

    ShowClan();
    ShowFriendship(player.id, info.ValueBool(FRIENDSHIP_STATUS_KEY));
    ShowStatistics(info);
}

void PlayerInfo::ShowClan() {
    clanInfoBtn->Active(player.clan.has_value());
    if (!player.clan) return;
    clanName->text = "[" + player.clan->name + "]";
    ClanEmblems::Show(*clanIco, player.clan->image);
}

void PlayerInfo::ShowStatistics(const JsonPrefs& info) {
    // Editions with guided missiles show the figures for those, not for the gun.
    const std::string weapon = GameData::IsGame(withMissiles) ? "Saclos" : "";
    const std::pair<Ref<TextMesh>, std::string> figures[] = {{battlesCountValueLabel, "battlesCount"},
                                                             {maxKillsInARowValueLabel, "maxKillsInARow"},
                                                             {shootsValueLabel, "totalShoots" + weapon},
                                                             {hitsValueLabel, "totalHits" + weapon},
                                                             {accuracyValueLabel, "overralAccuracy" + weapon},
                                                             {fragsValueLabel, "totalFrags"},
                                                             {mileageValueLabel, "totalMileage"},
                                                             {deathsValueLabel, "totalDeaths"}};
    const Json* statistics = info.ValueObjectDict(BATTLE_STATS_KEY, nullptr);
    for (const auto& [label, key] : figures) label->text = statistics ? JsonPrefs(*statistics).ValueString(key, "0") : NoDataCaption();
}

void PlayerInfo::ShowFriendship(int playerId, bool isFriend) {
    if (playerId != player.id) return;  // the page shows somebody else by now
    // Friends from a social network can be neither added nor removed here.
    const bool isSocialFriend = player.social && std::ranges::count(FriendsManager::socialFriendsUids, player.social->uid) > 0;
    btnFriend->Activated(!isSocialFriend && !isFriend && player.id != ProfileInfo::profileId);
    btnUnfriend->Activated(!isSocialFriend && isFriend);
}

void PlayerInfo::Friend() {
    FriendsManager::AddToFriends(player.id, {this, [this, added = player.id] { ShowFriendship(added, true); }});
}

void PlayerInfo::Unfriend() {
    FriendsManager::RemoveFromFriends(player.id, {this, [this, removed = player.id] { ShowFriendship(removed, false); }});
}

void PlayerInfo::Close() {
    GUIPager::Back();
}

void PlayerInfo::ShowClanInfo() {
    if (player.clan) ClansManager::Instance->OpenParticularClanWebPage(*player.clan);
}
