#include "game/hud/minimap/Minimap.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/SpriteFromTexture.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/PlayerStat.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/hud/minimap/MinimapTankIcon.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/profile/GameDataModes.h"

SCENE_CLASS(Minimap, Component, wrapper, sprMap, itemsParent, itemPrefab, ourTeamCount, enemyTeamCount, battleCountGO)

void Minimap::WhenWoken() {
    using enum EventId;
    Dispatcher::Subscribe(MainTankAppeared, this, &Minimap::OnMainTankAppeared);
    Dispatcher::Subscribe({TankJoinedBattle, TankRespawned}, this, &Minimap::OnTankCame);
    Dispatcher::Subscribe(TankKilled, this, &Minimap::OnTankKilled);
    Dispatcher::Subscribe({TankLeftTheGame, PlayerKickout}, this, &Minimap::OnPlayerGone);
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &Minimap::OnStatTableChangeVisibility);
    if (ourTeamCount && enemyTeamCount) Dispatcher::Subscribe(TeamScoreChanged, this, &Minimap::ShowScores);
    if (itemPrefab->chatMessageWrapper) Dispatcher::Subscribe(BattleChatCommand, this, &Minimap::OnBattleChatCommand);
    Instance = this;
}

void Minimap::BeforeFirstFrame() {
    ShowScores();
    const auto battle = BattleController::Instance;
    if (battleCountGO && battle && battle->BattleMode == GameData::GameMode::Deathmatch) battleCountGO->Active(false);

    realMapCornerBL = Scenes::Find("MapCornerBL");
    realMapCornerTR = Scenes::Find("MapCornerTR");
    if (!realMapCornerBL || !realMapCornerTR) {
        DT::LogError("Cant find corner objects for minimap. Disabling it...");
        return object.Active(false);
    }
    // The upper right corner is a child of the lower left one, so its position is the map's size, apart from the signs.
    scaleKoefX = std::abs(sprMap->dimensions.x / realMapCornerTR->pose.position.x);
    scaleKoefY = std::abs(sprMap->dimensions.y / realMapCornerTR->pose.position.z);
    LoadPicture();
}

Task<> Minimap::LoadPicture() {
    const std::string name = "minimap_" + Scenes::ActiveName();
    const auto picture = co_await ContentBundles::ContentBundleManager::LoadGameAssetAsync<Texture>("minimap", name);
    if (!Alive()) co_return;
    if (!picture)
        co_return DT::LogError("Minimap.Start(): Loaded from bundle '{1}' minimap '{0}' is null!", name, HelpTools::GameBundle("minimap"));
    sprMap->object.Get<SpriteFromTexture>()->Show(picture);
    sprMap->object.Active(true);
}

void Minimap::ShowScores() {
    if (ourTeamCount) ourTeamCount->text = std::to_string(ScoreCounter::FriendTeamScore);
    if (enemyTeamCount) enemyTeamCount->text = std::to_string(ScoreCounter::EnemyTeamScore);
}

// --- icons

Ref<MinimapTankIcon> Minimap::GetItem(int playerId) const {
    return CollectionExtensions::GetValueOrDefault(items, playerId);
}

void Minimap::ShowIcon(int playerId) {
    if (!BattleController::Vehicle(playerId)) {
        const auto player = CollectionExtensions::GetValueOrDefault(BattleController::GameStat(), playerId);
        return DT::LogError("CreateIcon. Player {0} was not found in BattleController.allVehicles!",
                            player ? player->playerName : std::to_string(playerId));
    }
    Ref<MinimapTankIcon>& icon = items[playerId];
    if (!icon) icon = itemPrefab->object.Copy(itemsParent)->Get<MinimapTankIcon>();
    icon->object.Active(true);
    icon->Setup(playerId);
}

void Minimap::HideIcon(int playerId, bool remove) {
    const auto icon = GetItem(playerId);
    if (!icon) return;
    if (!remove) return icon->object.Active(false);
    icon->object.Destroy();
    items.erase(playerId);
}

// --- what happens

void Minimap::OnMainTankAppeared() {
    for (const auto& [playerId, vehicle] : BattleController::allVehicles) ShowIcon(playerId);
}

void Minimap::OnTankCame(int playerId) {
    if (BattleController::MyVehicle()) ShowIcon(playerId);
}

void Minimap::OnTankKilled(const Kill& kill) {
    HideIcon(kill.victimId, /*remove=*/false);
}

void Minimap::OnPlayerGone(int playerId) {
    HideIcon(playerId, /*remove=*/true);
}

void Minimap::OnStatTableChangeVisibility(bool isShown) {
    wrapper->Active(!isShown);
}

void Minimap::OnBattleChatCommand(const ChatCall& call) {
    const auto icon = GetItem(call.playerId);
    if (icon && icon->object.Shown()) icon->SetupChatMessage({call.playerId, static_cast<BattleChatCommands::Id>(call.id), Now::realTime});
}
