#include "game/peers/Gate.h"

#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/PlayerIds.h"
#include "game/battle/course/TankData.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/events/Refusals.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/EventInfo_IE.h"

using namespace Peers;

namespace {
int WhoseIsIt(EventId id, EventInfo& info) {
    if (id == EventId::TryingTakeItem) return BonusRequest::Of(&info)->playerId;
    if (id == EventId::FirstRequestToMaster) return (*info.As<EventInfo_U>())[0].As<TankData>().playerId;
    return PlayerOf(info);
}

bool SpeaksFor(int sender, int player) {
    const bool isPerson = player > 0 && !PlayerIds::IsBotId(player);
    return sender == (isPerson ? player : Realtime().MasterNumber());
}

bool IsPossible(EventId id, EventInfo& info) {
    switch (id) {
        case EventId::HelicopterKilled:  // the master drops a bonus at its place
            return VehicleController::IsPossible(HelicopterKill::Of(&info)->place);
        case EventId::SecondaryWeaponUsed:  // a missile flies to that point of its target
            return VehicleController::IsPossible(SecondaryShot::Of(&info)->point);
        case EventId::TankEffectApply:
            return Strength::IsPossible(info.As<EventInfo_IE>()->effect);
        case EventId::BattleChatCommand: {
            // Killing, the last id, is no command that players can send. It marks the chat's line about a kill.
            const auto command = ChatCall::Of(&info);
            return command && command->id >= 0 && command->id < int(ChatCall::Command::Killing);
        }
        case EventId::TankDamageApplied: {
            const auto hit = AppliedDamage::Of(&info);
            return hit && VehicleController::IsPossible(hit->point);
        }
        default:
            return true;
    }
}
}

void Gate::Receive(const NetValue& content, CallInfo from) {
    const auto* event = content.Get<Dispatcher::NetEventAdapter>();
    if (!event || !event->eventInfo) return;
    if (!MaySend(from.sender, event->eventId, *event->eventInfo))
        return Refusals::Log(from.sender, "Player {0} may not send {1}", from.sender, event->eventId);
    if (!Admit(from, event->eventId, *event->eventInfo))
        return Refusals::Log(from.sender, "Player {0} sent {1}, and can't have done that: {2}", from.sender, event->eventId,
                             Refusals::Why());
    Dispatcher::Receive(*event);
}

// The payload always has the right class, because it was read by the event's number.
bool Gate::MaySend(int sender, EventId id, EventInfo& info) try {
    const bool isMaster = sender == Realtime().MasterNumber();
    switch (id) {
        case EventId::MasterDisconnectAnswer:
        case EventId::GoldRushPlayerStakes:
            return true;  // anybody may: the answer only counts for a player who has asked, and a stake only adds gold
        case EventId::TankEffectRequest:
            return Strength::MayCause(sender, info.As<EventInfo_IE>()->playerId, info.As<EventInfo_IE>()->effect);
        case EventId::TakeYourTeamId:
            return isMaster;
        case EventId::ItemTaken:
            return isMaster && BonusDispatcher::IsPossibleAmount(TakenItem::Of(&info)->amount);
        case EventId::TryingTakeItem:  // the master decides who gets an item, and may send this for anybody
            return isMaster || SpeaksFor(sender, WhoseIsIt(id, info));

        case EventId::TankOutOfTime:
        case EventId::PlayerKickout:
        case EventId::NormalDisconnectNotice:
        case EventId::VehicleExploded:
        case EventId::StartBurstFire:
        case EventId::StopBurstFire:
        case EventId::StartBurstAimedFire:
        case EventId::StopBurstAimedFire:
        case EventId::ConsumableUsed:
        case EventId::SecondaryWeaponUsed:
        case EventId::TankEffectApply:
        case EventId::TankEffectCancelled:
        case EventId::TankDamageApplied:
        case EventId::TankKilled:
        case EventId::HelicopterKilled:
        case EventId::BattleChatCommand:
        case EventId::FirstRequestToMaster:
            return SpeaksFor(sender, WhoseIsIt(id, info)) && IsPossible(id, info);

        default:
            return false;
    }
} catch (const std::exception&) {  // fields are missing, or have another type
    return false;
}

namespace {
// How often one vehicle may send this event.
Allowance::Pace PaceOf(EventId id) {
    switch (id) {
        case EventId::TankDamageApplied:
            return {.atOnce = 100, .perSecond = 40};  // nine attackers with three shots a second each, and some mines
        case EventId::StartBurstFire:
        case EventId::StopBurstFire:
        case EventId::StartBurstAimedFire:
        case EventId::StopBurstAimedFire:
            // Each shot of a fast gun sends one, and a bonus makes the gun twice as fast.
            return {.atOnce = 80, .perSecond = 30};
        case EventId::TankKilled:
        case EventId::HelicopterKilled:
        case EventId::VehicleExploded:
            return Peer::paceOfLives;
        case EventId::BattleChatCommand:
            return {.atOnce = 2, .perSecond = Peer::tolerance / GameData::battleChatMessageSendInterval};
        default:
            return {.atOnce = 10, .perSecond = 2};  // a destroyed vehicle ends all its effects at once
    }
}

// Whose allowance an event uses up. Each bot has its own, separate from its master's, but only if it exists. Otherwise a master
// could invent bots to get more.
int WhoTells(int sender, EventId id, EventInfo& info) {
    const int whose = WhoseIsIt(id, info);
    return PlayerIds::IsBotId(whose) && BattleController::Vehicle(whose) ? whose : sender;
}
}

bool Gate::Admit(CallInfo from, EventId id, EventInfo& info) {
    const auto pace = PaceOf(id);
    if (!Refusals::Unless(Peer::Of(WhoTells(from.sender, id, info)).events[id].Take(Peer::WithDelays(pace)),
                          "more than {0} at once and {1} a second", pace.atOnce, pace.perSecond))
        return false;
    switch (id) {
        case EventId::TankDamageApplied:
            Credit::Witness(*AppliedDamage::Of(&info));
            return true;
        case EventId::TankEffectApply:  // it is always shown, but only makes the vehicle stronger if its cause was seen
            if (const auto vehicle = BattleController::Vehicle(info.As<EventInfo_IE>()->playerId))
                Strength::TakeEffect(*vehicle, info.As<EventInfo_IE>()->effect);
            return true;
        case EventId::TankEffectRequest: {
            const auto item = ConsumableInfo::GetInfo(info.As<EventInfo_IE>()->effect.ConsumableId());
            return item && Shots::TakeItem(from.sender, *item, Shots::ItemUse::EffectForOther);
        }
        case EventId::TryingTakeItem: {  // a wreck takes nothing, but the master may have seen the vehicle take it before its end
            const auto getter = BattleController::Vehicle(BonusRequest::Of(&info)->playerId);
            return !getter || from.sender == Realtime().MasterNumber() || Lives::MayAct(*getter);
        }
        case EventId::ItemTaken:
            return BonusDispatcher::TakeGift(*TakenItem::Of(&info));
        case EventId::TankKilled: {
            auto kill = *Kill::Of(&info);
            kill.attackerId = Credit::KillerOf(kill.victimId, kill.attackerId);
            *info.As<EventInfo_III>() = kill;
            return true;
        }
        case EventId::HelicopterKilled: {  // its bonus will lie at this place
            auto kill = *HelicopterKill::Of(&info);
            kill.attackerId = Credit::KillerOf(kill.victimId, kill.attackerId);
            *info.As<EventInfo_IIV>() = kill;
            const auto victim = BattleController::Vehicle(kill.victimId);
            return !victim ||
                   Refusals::Unless(IsWithinReach(*victim, kill.place), "it is {0} m from there", Distance(PlaceOf(*victim), kill.place));
        }
        default:
            return true;
    }
}
