#include "game/bots/brain/BotAI.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <utility>

#include "engine/physics/Physics.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/bots/brain/AgressorBehaviour.h"
#include "game/bots/brain/Bot.h"
#include "game/bots/brain/BotSettings.h"
#include "game/bots/brain/FighterBehaviour.h"
#include "game/bots/brain/TutorialBehaviour.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/weapons/AimingController.h"

using Disconnect::BattleConnectManager;

// Each state has a routine that drives, and a list of routines that it pauses. Aiming and shooting go on in all states.
BotAI::BotAI(Ref<VehicleController> vehicle)
    : ThisVehicle(std::move(vehicle)),
      NormalState(*this, &BotAI::NormalStateUpdating, {}),
      StuckState(*this, &BotAI::StuckStateUpdating, {&GettingClosestBonusController, &FindingPositionController, &PathUpdatingController}),
      StopState(*this, &BotAI::StopStateUpdating,
                {&GettingClosestBonusController, &GettingClosestVehicleController, &CheckingIfStuckController, &FindingPositionController,
                 &PathUpdatingController}),
      RevengeState(
          *this, &BotAI::RevengeStateUpdating,
          {&GettingClosestBonusController, &GettingClosestVehicleController, &FindingOneShotEnemyController, &FindTargetController}),
      OneShotKillState(
          *this, &BotAI::OneShotStateUpdating,
          {&GettingClosestBonusController, &GettingClosestVehicleController, &FindingOneShotEnemyController, &FindTargetController}),
      TakingBonusState(*this, &BotAI::TakingBonusStateUpdating, {&FindingPositionController}) {
    assert(ThisVehicle);
    TargetChanged += {this, &BotAI::OnTargetChanged};
}

BotAI::~BotAI() {
    for (const Routine* routine : Routines()) routine->Stop();
    updatingRoutine.Stop();
}

Ref<BotAI> BotAI::Of(const Ref<VehicleController>& vehicle) {
    const auto bot = vehicle.As<Bot>();
    return bot ? bot->BotAI() : Ref<BotAI>();
}

// ---- Life cycle

void BotAI::Init(BotBehaviours behaviour) {
    const BotSettings& settings = BotSettings::InForce();
    StopSqrDistanceToOtherVehicles = settings.stopSqrDistanceToOtherVehicles.RandWithinRange();
    stuckTime = settings.timesToStuck.RandWithinRange();
    InitBotBehaviours(behaviour);
}

void BotAI::InitBotBehaviours(BotBehaviours behaviour) {
    TargetBehaviour = std::make_unique<::TargetBehaviour>(*this);
    FighterBehaviour = std::make_unique<::FighterBehaviour>(*this);
    AgressorBehaviour = std::make_unique<::AgressorBehaviour>(*this);
    TutorialBehaviour = std::make_unique<::TutorialBehaviour>(*this);
    switch (behaviour) {
        case BotBehaviours::Fighter:
            return SetBotBehaviour(FighterBehaviour.get());
        case BotBehaviours::Agressor:
            return SetBotBehaviour(AgressorBehaviour.get());
        case BotBehaviours::Tutorial:
            return SetBotBehaviour(TutorialBehaviour.get());
        default:  // also for an invalid number from a master
            return SetBotBehaviour(TargetBehaviour.get());
    }
}

void BotAI::Start() {
    BotDispatcher::BotSubscribes(this);
    ThisVehicle->Run(DelayAndStartBot());
    StartBotAIRoutines();
    if (BotDispatcher::Instance) BotDispatcher::Instance->RegisterBotAI(this);
}

// A new bot looks around first. A bot that has only changed its master knows where it is.
float BotAI::SecondsUntil(float age) const {
    return std::max(0.f, age - float(Now::time - madeAt));
}

Routine BotAI::DelayAndStartBot() {
    constexpr float beforeItDrives = 1;  // seconds
    const Ref<BotAI> self = this;        // the vehicle runs this routine, and may outlive the brain
    co_await Seconds(SecondsUntil(beforeItDrives));
    while (!BattleController::MyVehicle()) co_await NextFrame;  // the old master may leave while the new one is still joining
    if (self) ResumeInterruptedOr(NormalState);
}

// It holds its fire at first. The first bot's only enemy is the player, who has just joined, too.
Routine BotAI::LookingAbout() {
    constexpr float beforeItFires = 10;  // seconds
    co_await Seconds(SecondsUntil(beforeItFires));
    co_await Shooting();
}

// A learner's opponent never fires, and no bonus may lure it away from the learner.
void BotAI::StartBotAIRoutines() {
    assert(CurrentBehaviour && "Init comes first");
    PathUpdatingController = ThisVehicle->Run(PathUpdating());
    CheckingIfStuckController = ThisVehicle->Run(CheckingIfStuck());
    AimingController = ThisVehicle->Run(Aiming());
    GettingClosestVehicleController = ThisVehicle->Run(GettingClosestVehicle());
    if (!IsLearnersOpponent()) GettingClosestBonusController = ThisVehicle->Run(GettingClosestBonus());
    FindingOneShotEnemyController = ThisVehicle->Run(FindingOneShotEnemyVehicle());
    FindTargetController = ThisVehicle->Run(FindingTarget());
    if (!IsLearnersOpponent()) ShootingController = ThisVehicle->Run(LookingAbout());
    FindingPositionController = ThisVehicle->Run(FindingPosition());
}

// Looks for new goals. Otherwise it would go back across the map to where it died, past enemies that are near now.
void BotAI::BeginAnew() {
    if (!IsIn(NormalState)) ResumeInterruptedOr(NormalState);
    GetClosestEnemyVehicle();
    FindPositionToMove();
}

std::array<const Routine*, 9> BotAI::Routines() const {
    return {&PathUpdatingController,        &CheckingIfStuckController,     &AimingController,     &GettingClosestVehicleController,
            &GettingClosestBonusController, &FindingOneShotEnemyController, &FindTargetController, &ShootingController,
            &FindingPositionController};
}

void BotAI::OnBotDestroy() {
    BotDispatcher::BotUnsubscribes(this);
}

// ---- Each frame

void BotAI::MyBotUpdate() {
    if (ThisVehicle->IsAvailable()) {
        ReloadWeapons();
        CheckIfFireNeed();
    }
    CheckBotLifetime();
}

void BotAI::ReloadWeapons() {
    for (auto& [type, weapon] : ThisVehicle->weapons) weapon.UpdateReloadingProgress();
}

void BotAI::CheckIfFireNeed() {
    if (ThisVehicle->IsRequirePrimaryFire() && ThisVehicle->PrimaryFire()) {
        if (!ThisVehicle->Burst()) ThisVehicle->StartBurst();
    } else if (ThisVehicle->Burst()) {
        ThisVehicle->StopBurst();
    }
}

bool BotAI::CheckBotLifetime() {
    // Until its NetworkView is there, it doesn't count as a bot.
    if (!ThisVehicle->IsBot() || Realtime().Time() <= ThisVehicle->kickBotAt) return true;
    if (BattleConnectManager::IsMasterClient()) BattleController::RemoveBot(ThisVehicle);
    return false;
}

void BotAI::OthersBotUpdate() {
    ThisVehicle->MoveClone();
    if (ThisVehicle->IsAvailable()) ThisVehicle->AnimateClone();
    ThisVehicle->StoreCloneRotation();
}

// ---- Its vehicle

const Shared<TankData>& BotAI::VehicleData() const {
    return ThisVehicle->data;
}

float BotAI::WeaponReloadingProgress() const {
    return ThisVehicle->WeaponReloadingProgress();
}

VehicleController::AimPointInfo BotAI::AimPoint() const {
    return ThisVehicle->AimPoint();
}

Vec3 BotAI::Position() const {
    return ThisVehicle->object.Position();
}

void BotAI::OnBotTakesDamage(const TakenHit& hit) {
    const int me = VehicleData()->playerId;
    if (!ThisVehicle->IsMine() || hit.victimId != me) return;
    if (ThisVehicle->IsAvailable() && ThisVehicle->Armor() <= 0)
        Dispatcher::Send(EventId::TankKilled, Kill{me, hit.attackerId, hit.shellType}, Dispatcher::EventTargetType::ToAll);
    Dispatcher::Send(EventId::TankHealthChanged, HealthChange{me, ThisVehicle->Armor()});
}

// ---- Its target

void BotAI::Target(Ref<VehicleController> vehicle) {
    const bool isAnother = vehicle != target;
    target = vehicle;
    if (isAnother) TargetChanged(vehicle);
}

bool BotAI::BotTargetAimed() const {
    return target && ThisVehicle->TargetAimed() && !VehicleController::AreFriends(ThisVehicle, ThisVehicle->Target());
}

void BotAI::GetDirectionsToTarget() {
    constexpr int radius = 10;
    if (!target) return;
    if (IsLearnersOpponent()) return FindPositionToMove();  // or it would come too close to the learner
    PositionToMove = FindRandomPointNearPosition(target->object.Position(), radius);
    FindPath();
}

// BotDispatcher names the two sides from the viewpoint of this device's player.
Vec3 BotAI::OpponentsEpicenter() const {
    return ThisVehicle->IsMainsFriend() ? BotDispatcher::EnemiesEpicenter() : BotDispatcher::FriendsEpicenter();
}

// A place in front of the learner's gun, at the same height, with nothing in between. If there are several, the nearest is taken; if there
// is none, one farther to the side has to do.
void BotAI::FindPlaceInFrontOfLearner() {
    constexpr int attempts = 24, choice = 8;  // after every 8 it stops if one was good, otherwise it looks farther to the side
    constexpr float nearest = 35, farthest = 55, apart = 12, level = 6, gunHeight = 1.5f, hullHeight = 0.8f;  // metres
    static const uint32_t scenery = Layers::Mask({"Default", "Terrain"});
    const auto learner = BattleController::MyVehicle();
    const Vec3 here = learner->object.Position();
    const Quat gun = (learner->Turret() ? *learner->Turret() : learner->object).Rotation();
    const auto isGood = [&](Vec3 place) {
        const auto isTaken = [&](const auto& entry) {
            return entry.second && entry.second != ThisVehicle && Distance(entry.second->object.Position(), place) < apart;
        };
        return std::abs(place.y - here.y) < level && std::ranges::none_of(BattleController::allVehicles, isTaken) &&
               !Physics::Line(here + Vec3::Up * gunHeight, place + Vec3::Up * hullHeight, scenery, Physics::Triggers::Ignored);
    };

    float shortest = INFINITY;
    for (int attempt = 0; attempt < attempts && (attempt % choice != 0 || shortest == INFINITY); ++attempt) {
        const float aside = float(attempt / choice + 1) * 40;  // degrees
        const Quat course = Quat::Euler(0, gun.EulerAngles().y + MiscTools::RandomBetween(-aside, aside), 0);
        const Vec3 place = FindRandomPointNearPosition(here + course.Forward() * MiscTools::RandomBetween(nearest, farthest), 1);
        const float way = Distance(place, Position());
        if (way >= shortest || !isGood(place)) continue;
        const Vec3 before = std::exchange(PositionToMove, place);
        if (FindPath())
            shortest = way;
        else
            PositionToMove = before;
    }
    FindPath();  // the last attempt may have left a path to another place
}

// ---- On its way

Routine BotAI::FindingPosition() {
    for (;;) {
        FindPositionToMove();
        co_await Seconds(CurrentBehaviour->FindingPosDelay());
    }
}

Routine BotAI::NormalStateUpdating() {
    for (;; co_await NextFrame) Travel();
}

Routine BotAI::RevengeStateUpdating() {
    co_await Seconds(BotSettings::InForce().revengeDelays.RandWithinRange());
    for (float left = BotSettings::InForce().revengeTimes.RandWithinRange(); left > 0; left -= Now::frameTime) {
        Travel();
        co_await NextFrame;
    }
    Target(nullptr);
    ResumeInterruptedOr(NormalState);
}

// ---- States

void BotAI::SetState(BotState* state, bool save) {
    if (!state || !BattleController::MyVehicle() || !BattleConnectManager::IsMasterClient()) return;
    BotState* next = state;
    if (save) {
        botStateStack.push_back(CurrentState);
    } else if (!botStateStack.empty()) {
        next = botStateStack.back();
        botStateStack.pop_back();
    }
    if (state == &NormalState && next == &TakingBonusState) next = state;  // if the bonus is still worth it, it will be found again
    CurrentState = next;
    next->OnStart();
}

// The routine is stored before it runs. In its first step it may change the state, and then the new state's routine must stay stored.
void BotAI::ResetUpdatingRoutine(Routine routine) {
    updatingRoutine.Stop();
    updatingRoutine = routine;
    ThisVehicle->Run(std::move(routine));
}
