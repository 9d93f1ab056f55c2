#include "game/hud/minimap/MinimapTankIcon.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/minimap/Minimap.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(MinimapTankIcon, Component, image, radar, enemyColor, friendColor, meColor, myIconOrder, otherPlayerIconOrder,
            chatMessageWrapper, chatMessageCustomWrappers)

void MinimapTankIcon::Setup(int playerId) {
    if (chatMessageWrapper) chatMessageWrapper->Active(false);
    player = BattleController::Vehicle(playerId);
    const bool own = player->IsMain();
    radar->Active(own);
    image->sortingOrder = own ? myIconOrder : otherPlayerIconOrder;
    object.name = player->data->playerName;
    EachFrame();  // otherwise the next picture would show the icon in its old place or in the map's corner
}

void MinimapTankIcon::ShowSide() {
    const int side = player->IsMain() ? 0 : player->IsMainsFriend() ? 1 : 2;
    if (GameData::IsGame(flying)) {
        image->colour = std::array{meColor, friendColor, enemyColor}[side];
    } else {
        image->picture = std::array{"minimap_me", "minimap_friend", "minimap_enemy"}[side];
        if (chatMessageCustomWrappers) chatMessageCustomWrappers->SelectedIndex(side);
    }
}

// Minimap calls this only if icons have a speech bubble.
void MinimapTankIcon::SetupChatMessage(const BattleChatPanelItemData& data) {
    if (!player) return;
    chatMessageData = data;
    chatMessageWrapper->Active(true);
}

// Degrees counter-clockwise from the picture's right.
static float HeadingOf(const SceneObject& part) {
    const Vec3 ahead = Minimap::realMapCornerBL->World().DirectionInside(part.Rotation().Forward());
    return std::atan2(ahead.z, ahead.x) * Degrees;
}

void MinimapTankIcon::EachFrame() {
    if (!BattleController::MyVehicle() || !player || !Minimap::realMapCornerTR) return;
    ShowSide();                             // each frame, because an enemy becomes a friend once the game server confirms a clanmate
    image->Enabled(player->IsAvailable());  // some are already destroyed when the player joins

    // Icons are placed by their distance from the map's upper right corner. A vehicle beyond that corner appears as far inside the map.
    const Vec3 toCorner = Minimap::realMapCornerTR->Position() - player->object.Position();
    Vec3& place = image->object.pose.position;
    place = {-std::abs(toCorner.x) * Minimap::scaleKoefX, -std::abs(toCorner.z) * Minimap::scaleKoefY, place.z};
    radar->pose.position = place;

    if (player->IsMain()) {
        image->object.pose.rotation = Quat::Euler(0, 0, HeadingOf(*player->Body()));
        // The view cone is drawn pointing 45 degrees below the right.
        radar->pose.rotation = Quat::Euler(0, 0, HeadingOf(player->Turret() ? *player->Turret() : *player->Body()) + 45);
    }
    if (!chatMessageData) return;
    chatMessageWrapper->Rotation({});  // upright, although the icon rotates
    if (!chatMessageData->IsLive()) chatMessageWrapper->Active(false);
}
