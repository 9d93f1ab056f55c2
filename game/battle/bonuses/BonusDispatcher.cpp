#include "game/battle/bonuses/BonusDispatcher.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/SphereCollider.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/bonuses/BonusPoints.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/InstantiationData.h"
#include "game/battle/course/PlayerIds.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/report/KillLog.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BonusDispatcher, Component)

namespace {
constexpr auto spawnCode = uint8_t(BattleController::BattleEvent::BonusSpawn);

// A bonus that the master has announced. This record exists before the bonus's object, which takes some frames to build and may be given
// away meanwhile. It is kept for a while after the bonus has gone, because a request from a player who touched it may still be on its way.
struct Announced {
    std::string name;  // "Silver"
    Vec3 place;
    int amount = 0;
    double appearanceTime = 0;
    int ownerId = 0;
    bool lacksCause = false;     // this device doesn't know yet which destroyed vehicle left it
    std::optional<int> given{};  // the amount that somebody got from it, according to the master
    std::vector<int> takers{};   // other players who have touched it
    Ref<BonusItem> kind{};       // its template, once loaded
    double goneAt = INFINITY;
};
std::map<int, Announced> announced, gone;  // by network id

Announced* Find(int networkId) {
    for (auto* bonuses : {&announced, &gone})
        if (const auto found = bonuses->find(networkId); found != bonuses->end()) return &found->second;
    return nullptr;
}

// Returns whether the bonus has a cause or needs none. Each destroyed vehicle is the cause of only one bonus.
bool TakeCause(Announced& bonus) {
    if (bonus.lacksCause) bonus.lacksCause = !Peers::Credit::TakeLeavings(bonus.ownerId, bonus.place);
    return !bonus.lacksCause;
}

// Bonuses for planes are many metres wide.
float RadiusOf(const Announced& bonus) {
    const auto trigger = bonus.kind ? bonus.kind->object.Get<SphereCollider>() : nullptr;
    return trigger ? trigger->radius : 0;
}

bool CouldHaveTouched(const Ref<VehicleController>& vehicle, const Announced& bonus, Vec3 place) {
    constexpr double clocksDiffer = 1;  // seconds
    if (!vehicle) return Refusals::Unless(false, "its vehicle isn't here");
    const float reach = Peers::ReachOf(*vehicle) + RadiusOf(bonus);
    return Refusals::Unless(Peers::IsWithin(*vehicle, place, reach), "it was {0} m away, and reaches {1}",
                            Distance(Peers::PlaceOf(*vehicle), place), reach) &&
           Refusals::Unless(bonus.appearanceTime <= Realtime().Time() + clocksDiffer, "it appears in {0} s",
                            bonus.appearanceTime - Realtime().Time());
}

BonusType KindOf(const Announced& bonus) {
    return bonus.kind ? bonus.kind->bonusType : FromString<BonusType>(bonus.name).value_or(BonusType::None);
}

// The master says which player got what, but not from which bonus. So TakeGift guesses the bonus, and marks it as `given`. If a bonus
// without that mark disappears, TakeGift has marked a wrong bonus of the same kind. That one can still be taken, so it loses the mark.
void ForgetBonus(int networkId) {
    std::erase_if(gone, [](const auto& entry) { return Now::realTime > entry.second.goneAt + Realtime().longestWay; });
    auto entry = announced.extract(networkId);
    if (!entry) return;
    Announced& bonus = gone[networkId] = std::move(entry.mapped());
    bonus.goneAt = Now::realTime;
    if (bonus.given) return;
    const auto mistaken = std::ranges::find_if(announced, [&](const auto& other) {
        return other.second.given && *other.second.given <= bonus.amount && KindOf(other.second) == KindOf(bonus);
    });
    if (mistaken != announced.end()) mistaken->second.given.reset();
}

// If several players touch a bonus at once, the master gives it to the one whose request arrives there first, but here another player's may
// arrive first. So everybody who has touched the bonus is believed to have got what it gives.
void WitnessTaking(const Announced& bonus, int taker) {
    const auto getter = BattleController::Vehicle(taker);
    if (!getter || !bonus.kind) return;
    if (bonus.kind->bonusType == BonusType::Health) Peers::Lives::Mend(*getter, float(getter->MaxArmor()));
    if (const auto effect = bonus.kind->Effect()) Peers::Strength::Touch(*getter, *effect);
    if (bonus.kind->bonusType == BonusType::Experience)
        ScoreCounter::Witness(getter, std::min(bonus.amount, BonusDispatcher::MostExperience(bonus.ownerId)));
}
}

void BonusDispatcher::WhenWoken() {
    if (Instance) DT::LogError("There are more than one BonusDispatcher on the scene");
    Instance = this;
    announced.clear();
    gone.clear();
    Dispatcher::Subscribe(EventId::TankKilled, this, &BonusDispatcher::OnTankKilled);
    Dispatcher::Subscribe(EventId::HelicopterKilled, this, &BonusDispatcher::OnHelicopterKilled);
    Dispatcher::Subscribe(EventId::TryingTakeItem, this, &BonusDispatcher::OnItemTakenTry);
    Dispatcher::Subscribe(EventId::NowImMaster, this, &BonusDispatcher::OnImMaster);
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &BonusDispatcher::OnDisconnect);
    Dispatcher::Subscribe(EventId::TroubleDisconnect, this, &BonusDispatcher::OnDisconnect);
}

void BonusDispatcher::OnDisconnect() {
    StopRoutines();
    CancelCalls();
}

// ---- Coming and going

const std::vector<Ref<BonusItem>>& BonusDispatcher::BonusItems() {
    static const std::vector<Ref<BonusItem>> none;
    return Instance ? Instance->bonusItems : none;
}

void BonusDispatcher::RegisterBonusItem(const Ref<BonusItem>& item) {
    if (Instance) Instance->bonusItems.push_back(item);
}

void BonusDispatcher::UnRegisterBonusItem(const Ref<BonusItem>& item) {
    ForgetBonus(item->Id());
    if (Instance) std::erase(Instance->bonusItems, item);
}

void BonusDispatcher::Announce(const std::string& templateName, Vec3 position, bool isMapBonus, const BonusInfo& info) {
    const NetValue::Table content{{"bonusPhotonId", Realtime().AllocateSceneViewId()},
                                  {"data", NetValue::Array{GameManager::TemplateNamePrefix() + templateName, position, isMapBonus, info}}};
    if (Realtime().OfflineMode())
        Realtime().DeliverEvent(spawnCode, content, Peer::room);
    else
        Realtime().RaiseEvent(spawnCode, content, {.receivers = Receivers::All, .caching = Caching::AddForRoom});
}

// Only the bonuses that destroyed vehicles drop may lie anywhere. With others, such as mines, a master could otherwise surround a player.
bool BonusDispatcher::IsAtItsPlace(const std::string& templateName, Vec3 position, const BonusInfo& info) {
    constexpr std::string_view dropped[] = {"_Gold", "_Silver", "_Experience", "_GoldRush"};
    return std::ranges::any_of(dropped, [&](auto kind) { return templateName.ends_with(kind); }) ||
           BonusPoints::IsAt(info.pointIndex, position);
}

void BonusDispatcher::BonusSpawn(const std::string& templateName, Vec3 position, int networkId, bool, const BonusInfo& info,
                                 bool needsCause) {
    const std::string prefix = GameManager::TemplateNamePrefix() + "Bonus_";
    // Owner 0 is the room. Any other id would belong to a player's vehicle or item.
    const bool isPossible = VehicleController::IsPossible(position) && std::isfinite(info.appearanceTime) && IsPossibleAmount(info.amount);
    if (!isPossible || !templateName.starts_with(prefix) || networkId <= 0 || ViewIds::Owner(networkId) != 0)
        return Refusals::Log(Realtime().MasterNumber(), "The master announced an impossible bonus with the id {0}", networkId);
    if (announced.size() >= MOST_BONUSES)
        return Refusals::Log(Realtime().MasterNumber(), "The master announced more bonuses than a map can have");
    // The vehicle that left the bonus may have been destroyed before the local player joined, but only if it was there first. Players are
    // numbered in the order in which they join.
    const bool wasThereBefore = PlayerIds::IsBotId(info.ownerId) || info.ownerId < Realtime().LocalPlayerNumber();
    const bool mayHaveFallenBefore = ScoreCounter::HasJustCome() && wasThereBefore;
    const bool lacksCause = needsCause && !mayHaveFallenBefore && !BonusPoints::IsAt(info.pointIndex, position);
    announced[networkId] = {templateName.substr(prefix.size()), position, info.amount, info.appearanceTime, info.ownerId, lacksCause};
    Run(BonusSpawnRoutine(templateName, position, networkId, info));
}

Routine BonusDispatcher::BonusSpawnRoutine(std::string templateName, Vec3 position, int networkId, BonusInfo info) {
    const auto original = co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("vehicles"), templateName);
    if (!original) co_return void(announced.erase(networkId));

    // The message that a vehicle was destroyed may arrive after its bonus, and late if it got lost and had to be sent again. Until then the
    // bonus is unexplained and doesn't appear. If the message never comes, the bonus is left out.
    const double patience = Realtime().longestWay;
    const auto isUnexplained = [networkId] { return announced.contains(networkId) && !TakeCause(announced[networkId]); };
    for (const double latest = Now::realTime + patience; isUnexplained(); co_await NextFrame) {
        if (Now::realTime <= latest) continue;
        Refusals::Log(Realtime().MasterNumber(), "A bonus is left out that nobody has left there: {0}", Refusals::Why());
        co_return void(announced.erase(networkId));
    }

    Announced& bonus = announced[networkId];
    bonus.kind = original->Get<BonusItem>();
    KillLog::Leave(info.ownerId, Format("{0} {1}", info.amount, bonus.kind->bonusType), networkId);
    for (int taker : bonus.takers) WitnessTaking(bonus, taker);
    const auto made = original->Copy({position});
    const auto view = made->Get<NetworkView>();
    view->instantiationData = InstantiationDataBonus(info).GetObjectArray();
    view->Id(networkId);
    // Setting the id of a bonus that was taken while it was loading destroys the copy.
    if (NetworkView::Find(networkId) != view) co_return ForgetBonus(networkId);
    made->Get<BonusItem>()->OnNetInstantiate();
    // After a delay on the network, the bonus and its taker may have arrived together.
    if (!bonus.takers.empty()) OnItemTakenTry({networkId, bonus.takers.front()});
}

// The room's bonus count falls here and not when the object is destroyed. Objects are also destroyed when the master closes the game, but
// then the bonuses stay for the next master.
void BonusDispatcher::RemoveForAll(const Ref<BonusItem>& item) {
    if (item->IsMapBonus()) CountMapBonuses(-1);
    Realtime().RaiseEvent(spawnCode, NetValue::Table{{"bonusPhotonId", item->Id()}}, {.caching = Caching::Remove});
    item->GetNetView()->DestroyForAll();
}

// ---- Taking

// Every device receives every request, and accepts only the first one for each bonus.
void BonusDispatcher::OnItemTakenTry(const BonusRequest& request) {
    const auto [networkId, getterId] = request;
    Announced* const bonus = Find(networkId);
    if (!bonus) return;
    const auto view = NetworkView::Find(networkId);
    const auto item = view ? view->object.Get<BonusItem>() : Ref<BonusItem>();
    const auto getter = BattleController::Vehicle(getterId);
    const bool isAtIt = CouldHaveTouched(getter, *bonus, item ? item->object.Position() : bonus->place);
    if (isAtIt && !getter->IsMine() && !std::ranges::count(bonus->takers, getterId)) {
        bonus->takers.push_back(getterId);
        WitnessTaking(*bonus, getterId);
    }
    if (!item || item->IsTaken()) return;
    if (!isAtIt) return Refusals::Log(getterId, "Player {0} asked for a bonus that he cannot have touched: {1}", getterId, Refusals::Why());
    item->IsTaken(true);
    item->takerId = getterId;
    KillLog::Take(networkId, getterId);
    Grant(item);
}

// The master grants the bonuses marked `syncByMaster` and those that bots take. All others are granted by each device to its own vehicle.
void BonusDispatcher::Grant(const Ref<BonusItem>& item) {
    using enum Dispatcher::EventTargetType;
    const int getterId = item->takerId;
    const auto grant = [&](Dispatcher::EventTargetType target) {
        RecalcBonusValueForItem(item, getterId);
        Dispatcher::Send(EventId::ItemTaken, TakenItem{item->bonusType, item->info.amount, getterId}, target, getterId);
    };
    if (!Realtime().IsMaster()) {
        if (!item->syncByMaster) grant(Local);  // has no effect on other players' vehicles
        return;
    }
    if (PlayerIds::IsBotId(getterId))
        grant(ToMaster);
    else if (item->syncByMaster || getterId == BattleController::MyPlayerId())
        grant(ToSpecific);
    RemoveForAll(item);
}

// A gift names only a kind and an amount. It is matched with the smallest bonus in the taker's reach that is large enough, so that the
// larger ones are left for larger gifts.
bool BonusDispatcher::TakeGift(const TakenItem& gift) {
    const auto taker = BattleController::Vehicle(gift.takerId);
    Announced* given = nullptr;
    int ofKind = 0, left = 0, touched = 0;
    for (auto& [networkId, bonus] : announced) {
        if (KindOf(bonus) != gift.type || gift.amount > bonus.amount) continue;
        ++ofKind;
        if (bonus.given) continue;
        ++left;
        if (!CouldHaveTouched(taker, bonus, bonus.place)) continue;
        ++touched;
        if (TakeCause(bonus) && (!given || bonus.amount < given->amount)) given = &bonus;
    }
    if (given) given->given = gift.amount;
    return Refusals::Unless(given, "of {0} that are so large {1} were left and {2} in his reach, but without a cause", ofKind, left,
                            touched);
}

// Bonuses from clanmates are worth less, so that they can't get rich off each other.
void BonusDispatcher::RecalcBonusValueForItem(const Ref<BonusItem>& item, int getterId) {
    const auto owner = BattleController::Vehicle(item->info.ownerId), getter = BattleController::Vehicle(getterId);
    if (!owner || !getter || !VehicleController::AreClanmates(getter, owner)) return;
    int& amount = item->info.amount;
    const auto share = [&](float ratio, int step) { return MiscTools::Round(int(ratio * float(amount)), step, /*alwaysDown=*/true); };
    if (item->bonusType == BonusType::Silver) amount = share(GameData::ClanmateSilverBonusRatio, silverStep);
    if (item->bonusType == BonusType::Experience) amount = share(GameData::ClanmateScoreBonusRatio, experienceStep);
}
