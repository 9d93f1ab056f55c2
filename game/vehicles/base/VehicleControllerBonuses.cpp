// What a bonus gives the vehicle that has picked it up. Those with a timed effect have acted at the touch.

#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/vehicles/base/VehicleController.h"

// Stand-in: the pickup is not yet told to the game server, the analytics or the player.
void VehicleController::TakeBonus(BonusType bonusType, int amount) {
    if (!IsMine()) return;
    switch (bonusType) {
        case BonusType::Silver:
            return TakeSilverBonus(amount);
        case BonusType::Gold:
            return TakeGoldBonus(amount);
        case BonusType::Experience:
            return TakeExperienceBonus(amount);
        case BonusType::Fuel:
            return TakeFuelBonus();
        case BonusType::Health:
            return TakeHealthBonus();
        case BonusType::GoldRush:
            return TakeGoldRushBonus();
        default:
            return;
    }
}

void VehicleController::TakeExperienceBonus(int amount) {
    ScoreCounter::ScoreInto(this, amount);
    if (IsMain()) Dispatcher::Send(EventId::ExperienceAcquired, EventInfo_I(amount));
}

void VehicleController::TakeGoldBonus(int amount) {
    if (!IsMain()) return;
    ProfileInfo::ReplenishBalance(ProfileInfo::Price::Gold(amount));
    Dispatcher::Send(EventId::GoldAcquired, EventInfo_I(amount));
}

void VehicleController::TakeSilverBonus(int amount) {
    if (!IsMain()) return;
    ProfileInfo::ReplenishBalance(ProfileInfo::Price::Silver(amount));
    Dispatcher::Send(EventId::SilverAcquired, EventInfo_I(amount));
}

void VehicleController::TakeHealthBonus() {
    if (!IsMine()) return;
    Armor(MaxArmor());
    PublishArmor();
}

void VehicleController::TakeFuelBonus() {
    if (IsMain()) Dispatcher::Send(EventId::FuelAcquired, EventInfo_I(1));
}

// Stand-in: it doesn't ask whether the gold rush is on, and leaves a short battle as short as it is.
void VehicleController::TakeGoldRushBonus() {
    if (!IsMine()) return;
    GoldRush::AwardPermission(true);
    Realtime().SetRoomProperties({{"goldLeader", data->playerId}});
}
