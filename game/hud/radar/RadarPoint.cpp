#include "game/hud/radar/RadarPoint.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/DT.h"
#include "game/hud/radar/RadarController.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(RadarPoint, Component, mainPoint, additionalSpritesToScale, chatMessageWrapper)

void RadarPoint::Target(const Ref<VehicleController>& vehicle) {
    const float radius = RadarController::MaxPointDistance - mainPoint->Area().width / 4;  // a quarter of a dot may hang over the rim
    sqrMaxPointDistance = radius * radius;
    regularScale = mainPoint->scale;
    if (chatMessageWrapper) chatMessageWrapper->Active(false);

    target = vehicle;
    if (!target) {
        DT::Log("<color=\"red\">NULL as target disables Radar point</color>");
        return object.Active(false);
    }
    Draw();
    object.Active(target->IsAvailable());  // it may be destroyed when the player joins; RadarController shows it when it is back
}

void RadarPoint::IsMain(bool value) {
    isMain = value;
    const float size = isMain ? MAIN_ENEMY_SCALE_MULTIPLIER : 1;
    mainPoint->scale = regularScale * Vec3{size, size, 1};
    for (const auto& sprite : additionalSpritesToScale) sprite->scale = mainPoint->scale;
}

void RadarPoint::SetupChatMessage(const BattleChatPanelItemData& data) {
    chatMessageData = data;
    if (target && chatMessageWrapper) chatMessageWrapper->Active(true);
}

void RadarPoint::EachFrame() {
    Draw();
    if (chatMessageWrapper && chatMessageData && !chatMessageData->IsLive()) chatMessageWrapper->Active(false);
}

void RadarPoint::Draw() {
    // The green is bluish, so that players who confuse red and green can tell friends from enemies.
    constexpr Colour green{0.49f, 0.94f, 0.63f}, red{1, 0.3f, 0.2f};
    if (target) mainPoint->colour = target->IsMainsFriend() ? green : red;  // may change when a clanmate is confirmed
    const auto own = BattleController::MyVehicle();
    if (!target || !own) return;
    const Vec3 seen = own->object.World().PointInside(target->object.Position());
    Vec3& place = object.pose.position;
    place = Vec3{seen.x, seen.z, 0} * RadarController::DisplayRatio;

    // Vehicles out of range wait on the rim. For spaceships, only their chat commands are shown there.
    const bool beyond = place.LengthSquared() > sqrMaxPointDistance;
    if (beyond) place = place.Normalised() * std::sqrt(sqrMaxPointDistance);
    mainPoint->Enabled(!beyond || GameData::IsGame(Game::Aircrafts | helicopters));
}
