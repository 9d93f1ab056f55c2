#include "game/peers/Gate.h"

#include <algorithm>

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
// ---- Who may send an event about this player
bool IsAnybody(int, int) {
    return true;
}
bool IsMaster(int sender, int) {
    return sender == Realtime().MasterNumber();
}
bool IsOwner(int sender, int player) {
    const bool isPerson = player > 0 && !PlayerIds::IsBotId(player);
    return isPerson ? sender == player : IsMaster(sender, player);
}
bool IsOwnerOrMaster(int sender, int player) {
    return IsOwner(sender, player) || IsMaster(sender, player);
}

// ---- How often one vehicle may send it
constexpr Allowance::Pace seldom{.atOnce = 10, .perSecond = 2};   // a destroyed vehicle ends all its effects at once
constexpr Allowance::Pace bursts{.atOnce = 80, .perSecond = 30};  // one for each shot of a fast gun, which a bonus makes twice as fast
constexpr Allowance::Pace hits{.atOnce = 100, .perSecond = 40};   // nine attackers with three shots a second each, and some mines
constexpr Allowance::Pace calls{.atOnce = 2, .perSecond = Peer::tolerance / GameData::battleChatMessageSendInterval};

bool Always(int, EventInfo&) {
    return true;
}

// What an event must pass.
struct Rule {
    EventId id;
    bool (*isSender)(int sender, int player);
    const Allowance::Pace& pace;                               // a reference, so that no row compiles without the first three
    bool (*isPossible)(int sender, EventInfo& info) = Always;  // whether it can ever be true
    bool (*take)(int sender, EventInfo& info) = Always;        // whether it can be true now; what explains it is then used up
    int (*player)(EventInfo& info) = PlayerOf;                 // whom it is about
};

// Events without a row must stay on the device on which they happen. The payload always has the right class, because it was read by the
// event's number.
constexpr Rule rules[] = {
    // The room and its players
    {EventId::FirstRequestToMaster, IsOwner, seldom, Always, Always,
     [](EventInfo& info) { return (*info.As<EventInfo_U>())[0].As<TankData>().playerId; }},
    {EventId::TakeYourTeamId, IsMaster, seldom},
    {EventId::NormalDisconnectNotice, IsOwner, seldom},
    {EventId::MasterDisconnectAnswer, IsAnybody, seldom},  // it only counts for a player who has asked
    {EventId::PlayerKickout, IsOwner, seldom},
    {EventId::TankOutOfTime, IsOwner, seldom},
    {EventId::GoldRushPlayerStakes, IsAnybody, seldom},  // a stake only adds gold
    {EventId::BattleChatCommand, IsOwner, calls,
     [](int, EventInfo& info) {
         // Killing, the last id, is no command that players can send. It marks the chat's line about a kill.
         const auto command = ChatCall::Of(&info);
         return command && command->id >= 0 && command->id < int(ChatCall::Command::Killing);
     }},

    // Shots and what they do
    {EventId::StopBurstFire, IsOwner, bursts},
    {EventId::StartBurstAimedFire, IsOwner, bursts},
    {EventId::StopBurstAimedFire, IsOwner, bursts},
    {EventId::SecondaryWeaponUsed, IsOwner, seldom,  // a missile flies to that point of its target
     [](int, EventInfo& info) { return VehicleController::IsPossible(SecondaryShot::Of(&info)->point); }},
    {EventId::TankDamageApplied, IsOwner, hits,
     [](int, EventInfo& info) {
         const auto hit = AppliedDamage::Of(&info);
         return hit && VehicleController::IsPossible(hit->point);
     },
     [](int, EventInfo& info) {
         Credit::Witness(*AppliedDamage::Of(&info));
         return true;
     }},
    {EventId::VehicleExploded, IsOwner, Peer::paceOfLives},
    {EventId::TankKilled, IsOwner, Peer::paceOfLives, Always,
     [](int, EventInfo& info) {
         auto kill = *Kill::Of(&info);
         kill.attackerId = Credit::KillerOf(kill.victimId, kill.attackerId);
         *info.As<EventInfo_III>() = kill;
         return true;
     }},
    {EventId::HelicopterKilled, IsOwner, Peer::paceOfLives,  // the master drops a bonus at its place
     [](int, EventInfo& info) { return VehicleController::IsPossible(HelicopterKill::Of(&info)->place); },
     [](int, EventInfo& info) {
         auto kill = *HelicopterKill::Of(&info);
         kill.attackerId = Credit::KillerOf(kill.victimId, kill.attackerId);
         *info.As<EventInfo_IIV>() = kill;
         const auto victim = BattleController::Vehicle(kill.victimId);
         return !victim ||
                Refusals::Unless(IsWithinReach(*victim, kill.place), "it is {0} m from there", Distance(PlaceOf(*victim), kill.place));
     }},

    // Consumables and bonuses
    {EventId::ConsumableUsed, IsOwner, seldom},
    {EventId::TankEffectRequest, IsAnybody, seldom,
     [](int sender, EventInfo& info) {
         return Strength::MayCause(sender, info.As<EventInfo_IE>()->playerId, info.As<EventInfo_IE>()->effect);
     },
     [](int sender, EventInfo& info) {
         const auto item = ConsumableInfo::GetInfo(info.As<EventInfo_IE>()->effect.ConsumableId());
         return item && Shots::TakeItem(sender, *item, Shots::ItemUse::EffectForOther);
     }},
    {EventId::TankEffectApply, IsOwner, seldom, [](int, EventInfo& info) { return Strength::IsPossible(info.As<EventInfo_IE>()->effect); },
     [](int, EventInfo& info) {  // it is always shown, but only makes the vehicle stronger if its cause was seen
         if (const auto vehicle = BattleController::Vehicle(info.As<EventInfo_IE>()->playerId))
             Strength::TakeEffect(*vehicle, info.As<EventInfo_IE>()->effect);
         return true;
     }},
    {EventId::TankEffectCancelled, IsOwner, seldom},
    {EventId::TryingTakeItem, IsOwnerOrMaster, seldom, Always,  // the master decides who gets an item
     [](int sender, EventInfo& info) {  // a wreck takes nothing, but the master may have seen the vehicle take it before its end
         const auto getter = BattleController::Vehicle(BonusRequest::Of(&info)->playerId);
         return !getter || sender == Realtime().MasterNumber() || Lives::MayAct(*getter);
     },
     [](EventInfo& info) { return BonusRequest::Of(&info)->playerId; }},
    {EventId::ItemTaken, IsMaster, seldom,
     [](int, EventInfo& info) { return BonusDispatcher::IsPossibleAmount(TakenItem::Of(&info)->amount); },
     [](int, EventInfo& info) { return BonusDispatcher::TakeGift(*TakenItem::Of(&info)); }},
};

const Rule* RuleOf(EventId id) {
    const auto found = std::ranges::find(rules, id, &Rule::id);
    return found == std::end(rules) ? nullptr : found;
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

bool Gate::MaySend(int sender, EventId id, EventInfo& info) try {
    const Rule* rule = RuleOf(id);
    return rule && rule->isSender(sender, rule->player(info)) && rule->isPossible(sender, info);
} catch (const std::exception&) {  // fields are missing, or have another type
    return false;
}

bool Gate::Admit(CallInfo from, EventId id, EventInfo& info) {
    const Rule* rule = RuleOf(id);
    if (!rule) return false;
    // Each bot has its own allowance, separate from its master's, but only if it exists. Otherwise a master could invent bots to get more.
    const int player = rule->player(info);
    const bool isBot = PlayerIds::IsBotId(player) && BattleController::Vehicle(player);
    return Refusals::Unless(Peer::Of(isBot ? player : from.sender).events[id].Take(Peer::WithDelays(rule->pace)),
                            "more than {0} at once and {1} a second", rule->pace.atOnce, rule->pace.perSecond) &&
           rule->take(from.sender, info);
}
