// What a bonus gives the vehicle that has picked it up. Timed effects aren't here, because they start as soon as a bonus is touched.

#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
void LogPickup(BonusType bonusType) {
    using namespace GAEvent;
    CustomEventHitBuilder event;
    event.SetParameter(Category::PickedUpBonus).SetValue(ProfileInfo::Level());
    event.AddTo<Action>(Subject::MapName, GameManager::CurrentMap());
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder(event).AddTo<Label>(Subject::BonusType, bonusType));
    GoogleAnalyticsWrapper::LogEvent(event.AddTo<Label>(Subject::VehicleID, ProfileInfo::currentVehicle));
}

void TakeExperienceBonus(VehicleController& vehicle, int amount) {
    ScoreCounter::ScoreInto(&vehicle, amount);
    if (vehicle.IsMain()) Dispatcher::Send(EventId::ExperienceAcquired, EventInfo_I(amount));
}

// Money found in a battle counts at once; the game server learns of it a little later.
void TakeGoldBonus(const VehicleController& vehicle, int amount) {
    if (!vehicle.IsMain()) return;
    ProfileInfo::ReplenishBalance(ProfileInfo::Price::Gold(amount));
    Dispatcher::Send(EventId::GoldAcquired, EventInfo_I(amount));
}

void TakeSilverBonus(const VehicleController& vehicle, int amount) {
    if (!vehicle.IsMain()) return;
    ProfileInfo::ReplenishBalance(ProfileInfo::Price::Silver(amount));
    Dispatcher::Send(EventId::SilverAcquired, EventInfo_I(amount));
}

void TakeHealthBonus(VehicleController& vehicle) {
    vehicle.Armor(vehicle.MaxArmor());
    vehicle.published->PublishArmor();
}

void TakeFuelBonus(const VehicleController& vehicle) {
    if (vehicle.IsMain()) Dispatcher::Send(EventId::FuelAcquired, EventInfo_I(1));
}

// Whoever picks up the gold rush's pot is its new leader. The leader gets time to defend the pot, and respawns away from those who fought
// for it.
void TakeGoldRushBonus(VehicleController& vehicle) {
    if (!GameData::IsGoldRushEnabled) return;
    const float missingTime = GameData::GoldRushMinTime - float(BattleController::TimeRemaining());
    if (vehicle.IsMain()) {  // a bot's win doesn't count for the player who runs it
        if (missingTime > 0) BattleController::Instance->ProlongGameForFree(missingTime);
        GoldRush::AwardPermission(true);
    }
    Realtime().SetRoomProperties({{RoomKey::goldLeader, vehicle.data->playerId}});

    // A vehicle that was destroyed while the master decided would respawn without armour, so it isn't moved. Others are moved at most once
    // a minute, or a modified game could make them jump from place to place.
    constexpr Allowance::Pace pace{.atOnce = 1, .perSecond = 1 / 60.0};
    if (vehicle.IsAvailable() && Peer::Of(vehicle).pots.Take(pace)) vehicle.MakeRespawn(/*restoreLife=*/false);
}
}

void VehicleController::TakeBonus(BonusType bonusType, int amount) {
    if (!IsMine()) return;
    if (bonusType == BonusType::Silver) TakeSilverBonus(*this, amount);
    if (bonusType == BonusType::Gold) TakeGoldBonus(*this, amount);
    if (bonusType == BonusType::Experience) TakeExperienceBonus(*this, amount);
    if (bonusType == BonusType::Fuel) TakeFuelBonus(*this);
    if (bonusType == BonusType::Health) TakeHealthBonus(*this);
    if (bonusType == BonusType::GoldRush) TakeGoldRushBonus(*this);
    if (!IsBot()) LogPickup(bonusType);
}
