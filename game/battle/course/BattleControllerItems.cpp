// Mines, shields and super weapons. The player who uses one tells everybody, and each device creates its own object.

#include "engine/rooms/NetworkView.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/InstantiationData.h"
#include "game/battle/course/PlayerIds.h"
#include "game/foundation/events/Refusals.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/BattleItem.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/WornItem.h"

static void Require(bool condition, const char* otherwise) {
    if (!condition) throw std::runtime_error(otherwise);
}

// Each condition is written so that a NaN fails it.
void BattleController::SpawnBattleItem(const NetValue& content, CallInfo from) try {
    constexpr float largestVehicle = 100;  // metres
    const auto& fields = content.As<NetValue::Table>();
    const auto& templateName = fields.at("prefabName").As<std::string>();
    const auto& data = fields.at("data").As<NetValue::Array>();
    const Vec3 position = fields.at("position").As<Vec3>();
    const Quat rotation = fields.at("rotation").As<Quat>();
    const int viewId = fields.at("photonId").As<int>();

    // 1. Players use their own consumables; the master also uses those of bots.
    const int sender = from.sender;
    const auto item = InstantiationDataBase::Parse<InstantiationDataConsumable>(data);
    Require(sender == (PlayerIds::IsBotId(item->OwnerId) ? Realtime().MasterNumber() : item->OwnerId), "it is another player's");
    Require(sender > 0 && ViewIds::Owner(viewId) == sender, "its network id isn't his");

    // 2. The item matches the catalogue, and its place exists.
    const auto info = ConsumableInfo::GetInfo(item->ConsumableId);
    Require(info && !templateName.empty() && info->templateName == templateName, "the catalogue has no such item");
    Require(VehicleController::IsPossible(position, rotation), "there is no such place");
    if (info->isSuperWeapon) {
        const auto weapon = InstantiationDataBase::Parse<InstantiationDataSuperWeapon>(data);
        Require(weapon->AimPointLocalToTarget.Length() < largestVehicle, "it is aimed beside its target");
    }

    // 3. The owner can have used this many by now. What the local player uses is limited by the supply.
    if (sender != Realtime().LocalPlayerNumber()) {
        const auto owner = Vehicle(item->OwnerId);
        Require(!owner || Peers::Lives::MayAct(*owner), "he is out of play");
        Require(Peers::Shots::TakeItem(item->OwnerId, *info, Peers::Shots::ItemUse::Object), "it can't have been reloaded yet");
        // The item can only hit where its owner can have placed it. Items that the room has kept arrive before the local player's vehicle.
        // They are older, so their owners may be anywhere by now.
        if (!myVehicle || !owner || Peers::IsWithinReach(*owner, position)) Peers::Shots::NoteItem(item->OwnerId, *info, position);
    }
    const double now = Realtime().Time();
    BattleItemSpawn(templateName, position, rotation.Normalised(), viewId, data, from.sentAt < now ? from.sentAt : now);
} catch (const std::exception& error) {
    Refusals::Log(from.sender, "An item of player {0} was refused: {1}", from.sender, error.what());
}

void BattleController::BattleItemSpawn(std::string templateName, Vec3 position, Quat rotation, int viewId, NetValue::Array data,
                                       double usedAt) {
    Run(BattleItemSpawnRoutine(std::move(templateName), {position, rotation}, viewId, std::move(data), usedAt));
}

Routine BattleController::BattleItemSpawnRoutine(std::string templateName, Pose pose, int viewId, NetValue::Array data, double usedAt) {
    const bool isNew = bool(myVehicle);  // items that the room has kept arrive before the player's own vehicle
    const auto itemTemplate =
        co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("vehicles"), templateName);
    if (!itemTemplate) co_return;

    // 1. The owner may not be ready yet, or may still be shown where they were before a respawn. A new item must lie within the owner's
    // reach. For an item that the room has kept, the owner may have driven on. What a vehicle wears appears with that vehicle: other
    // players' vehicles are shown late, so they are still out of play when their owners raise a shield right after a respawn.
    constexpr double patience = 5;
    const int ownerId = data.at(0).As<int>();  // the first value of each InstantiationDataConsumable
    const bool isWorn = bool(itemTemplate->Get<WornItem>());
    const auto isOwnerThere = [&] {
        const auto owner = Vehicle(ownerId);
        return owner && (!isNew || Peers::IsWithinReach(*owner, pose.position));
    };
    const auto isOwnerReady = [&] {
        return isOwnerThere() && (!isWorn || Vehicle(ownerId) == myVehicle || Vehicle(ownerId)->IsAvailable());
    };
    for (const double latest = Now::time + patience; !isOwnerReady() && Now::time < latest;) co_await NextFrame;
    if (isNew && Vehicle(ownerId) && !isOwnerThere())
        co_return Refusals::Log(ownerId, "An item of player {0} was refused: he is nowhere near it", ownerId);

    // 2. Create the object. If it has already been removed for everybody, Id destroys it. Without an owner it stays out of sight.
    const auto made = itemTemplate->Copy(pose);
    const auto view = made->Get<NetworkView>();
    const auto item = made->Get<BattleItem>();
    view->instantiationData = std::move(data);
    view->Id(viewId);
    if (NetworkView::Find(viewId) == view) item->OnNetInstantiate(view, usedAt);
}
