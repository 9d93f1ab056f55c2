#include "game/foundation/events/NetEventSenders.h"

#include "engine/net/RealtimeClient.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/chat/BattleChatCommands.h"
#include "game/battle/course/TankData.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/EventInfo_IE.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/vehicles/base/VehicleController.h"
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
            return MayRequestEffect(sender, info.As<EventInfo_IE>()->int1, info.As<EventInfo_IE>()->effect);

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
        case EventId::SecondaryWeaponUsed:
            return SpeaksFor(sender, info.As<EventInfo_IIIV>()->int1);
        case EventId::TankEffectApply:
            return SpeaksFor(sender, info.As<EventInfo_IE>()->int1) && IsPossibleEffect(info.As<EventInfo_IE>()->effect);

        case EventId::FirstRequestToMaster:
            return SpeaksFor(sender, (*info.As<EventInfo_U>())[0].As<TankData>().playerId);
        case EventId::BattleChatCommand: {
            const auto& call = *info.As<EventInfo_U>();
            const int command = call[1].As<int>();
            return SpeaksFor(sender, call[0].As<int>()) && command >= 0 && command < static_cast<int>(BattleChatCommands::Id::Killing);
        }
        case EventId::TankDamageApplied:
            return SpeaksFor(sender, (*info.As<EventInfo_U>())[0].As<int>());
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
