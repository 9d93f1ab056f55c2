#include "game/battle/connection/NetEventSenders.h"

#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/chat/BattleChatCommands.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/TankData.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/EventInfo_IE.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/events/PeerPace.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/Boosts.h"
#include "game/vehicles/base/Reach.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/Wounds.h"
#include "game/vehicles/consumables/EffectRequests.h"
#include "game/vehicles/shells/Hits.h"

namespace {
bool SpeaksFor(int sender, int player) {
    const bool isPerson = player > 0 && !BotDispatcher::IsBotId(player);
    return sender == (isPerson ? player : Realtime().MasterNumber());
}
}

// The number tells the payload's class, since it was made from it.
bool MayComeFrom(int sender, EventId id, EventInfo& info) try {
    switch (id) {
        case EventId::MasterDisconnectAnswer:
        case EventId::GoldRushPlayerStakes:
            return true;

        case EventId::TankEffectRequest:
            return MayRequestEffect(sender, info.As<EventInfo_IE>()->playerId, info.As<EventInfo_IE>()->effect);

        case EventId::TakeYourTeamId:
            return sender == Realtime().MasterNumber();
        case EventId::ItemTaken:
            return sender == Realtime().MasterNumber() && BonusDispatcher::IsPossibleAmount(info.As<EventInfo_III>()->int2);

        // The master decides who gets an item, and tells it for anybody.
        case EventId::TryingTakeItem:
            return SpeaksFor(sender, info.As<EventInfo_II>()->int2) || sender == Realtime().MasterNumber();

        case EventId::TankOutOfTime:
        case EventId::PlayerKickout:
        case EventId::NormalDisconnectNotice:
        case EventId::VehicleExploded:
            return SpeaksFor(sender, info.As<EventInfo_I>()->int1);
        case EventId::StartBurstFire:
        case EventId::StopBurstFire:
        case EventId::ConsumableUsed:
        case EventId::TankEffectCancelled:
            return SpeaksFor(sender, info.As<EventInfo_II>()->int1);
        case EventId::HelicopterKilled:  // the master drops a bonus at its place
            return SpeaksFor(sender, info.As<EventInfo_IIV>()->int1) && VehicleController::IsPossible(info.As<EventInfo_IIV>()->vector);
        case EventId::StartBurstAimedFire:
        case EventId::StopBurstAimedFire:
        case EventId::TankKilled:
            return SpeaksFor(sender, info.As<EventInfo_III>()->int1);
        case EventId::SecondaryWeaponUsed:  // a missile flies to that point of its target
            return SpeaksFor(sender, info.As<EventInfo_IIIV>()->int1) && VehicleController::IsPossible(info.As<EventInfo_IIIV>()->vector);
        case EventId::TankEffectApply:
            return SpeaksFor(sender, info.As<EventInfo_IE>()->playerId) && IsPossibleEffect(info.As<EventInfo_IE>()->effect);

        case EventId::FirstRequestToMaster:
            return SpeaksFor(sender, (*info.As<EventInfo_U>())[0].As<TankData>().playerId);
        case EventId::BattleChatCommand: {
            const auto& call = *info.As<EventInfo_U>();
            const int command = call[1].As<int>();
            return SpeaksFor(sender, call[0].As<int>()) && command >= 0 && command < static_cast<int>(BattleChatCommands::Id::Killing);
        }
        // Victim, damage, attacker, kind of projectile, where.
        case EventId::TankDamageApplied: {
            const auto& hit = *info.As<EventInfo_U>();
            return SpeaksFor(sender, hit[0].As<int>()) && hit[1].Is<int>() && hit[2].Is<int>() && hit[3].Is<int>() &&
                   VehicleController::IsPossible(hit[4].As<Vec3>());
        }
        // Victim, damage, attacker: the attacker's device decides what it hit.
        case EventId::TankTakesDamage:
        case EventId::ShellHit:
            return SpeaksFor(sender, (*info.As<EventInfo_U>())[2].As<int>()) && Hits::IsPlausible(*info.As<EventInfo_U>());

        default:
            return false;
    }
} catch (const std::exception&) {  // items missing, or of another type
    return false;
}

namespace {
// For each vehicle. What a lost connection has held up comes at once, and honest games stay below two thirds of it.
Allowance::Pace PaceOf(EventId id) {
    switch (id) {
        case EventId::StartBurstFire:
        case EventId::StopBurstFire:
        case EventId::StartBurstAimedFire:
        case EventId::StopBurstAimedFire:
        case EventId::TankTakesDamage:
        case EventId::ShellHit:
            return {.atOnce = 40, .perSecond = 10};
        case EventId::TankDamageApplied:  // as often as it is hit
            return {.atOnce = 100, .perSecond = 40};
        case EventId::TankKilled:
        case EventId::HelicopterKilled:
        case EventId::VehicleExploded:
            return PeerPace::lives;
        case EventId::BattleChatCommand:
            return {.atOnce = 2, .perSecond = 1.5 / GameData::battleChatMessageSendInterval};
        default:
            return {.atOnce = 10, .perSecond = 2};
    }
}

int FirstNumber(EventInfo& info) {
    if (const auto* one = info.As<EventInfo_I>()) return one->int1;
    if (const auto* two = info.As<EventInfo_II>()) return two->int1;
    if (const auto* three = info.As<EventInfo_III>()) return three->int1;
    if (const auto* effect = info.As<EventInfo_IE>()) return effect->playerId;
    const auto* list = info.As<EventInfo_U>();
    const int* first = list ? (*list)[0].Get<int>() : nullptr;
    return first ? *first : 0;
}

// Each bot of the master's has its own count: most events name the vehicle first, and a hit the attacker third.
int WhoTells(int sender, EventId id, EventInfo& info) {
    const bool isHit = id == EventId::TankTakesDamage || id == EventId::ShellHit;
    const int named = isHit ? (*info.As<EventInfo_U>())[2].As<int>() : FirstNumber(info);
    return BotDispatcher::IsBotId(named) && BattleController::Vehicle(named) ? named : sender;
}
}

bool IsWithinMeans(CallInfo from, EventId id, EventInfo& info) {
    if (!PeerPace::Allows(WhoTells(from.sender, id, info), PeerPace::Event, static_cast<int>(id), PaceOf(id))) return false;
    switch (id) {
        case EventId::TankTakesDamage:
        case EventId::ShellHit:
            return Hits::IsWithinMeans(*info.As<EventInfo_U>());
        case EventId::TankDamageApplied:
            Wounds::Witness(*info.As<EventInfo_U>());
            return true;
        case EventId::TankEffectApply: {
            const auto vehicle = BattleController::Vehicle(info.As<EventInfo_IE>()->playerId);
            return !vehicle || Boosts::MayBegin(*vehicle, info.As<EventInfo_IE>()->effect);
        }
        case EventId::SecondaryWeaponUsed:
            return Hits::CanHaveLaunched(*info.As<EventInfo_IIIV>());
        case EventId::TankEffectRequest:
            return MayRequestAgain(from.sender, info.As<EventInfo_IE>()->effect.ConsumableId());
        case EventId::ItemTaken:
            return BonusDispatcher::MayBeGiven(*info.As<EventInfo_III>());
        case EventId::TankKilled: {
            auto& kill = *info.As<EventInfo_III>();
            kill.int2 = Wounds::KillerOf(kill.int1, kill.int2);
            return true;
        }
        case EventId::HelicopterKilled: {  // where its bonus will lie
            auto& kill = *info.As<EventInfo_IIV>();
            kill.int2 = Wounds::KillerOf(kill.int1, kill.int2);
            const auto victim = BattleController::Vehicle(kill.int1);
            return !victim ||
                   Refusals::Unless(IsWithinReach(*victim, kill.vector), "it is {0} m from there", Distance(PlaceOf(*victim), kill.vector));
        }
        default:
            return true;
    }
}
