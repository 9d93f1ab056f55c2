// The lessons that all kinds of vehicles share.

#include <cmath>

#include "engine/animation/Animation.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/cameras/FlightCameraController.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/hud/radar/EnemyPointers.h"
#include "game/training/BattleTutorial.h"
#include "game/training/GoalSigns.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/flying/FlightController.h"

using Controls = GUIControlSpriteGroups;

namespace {
struct Way {
    float length = 0;
    float penalty = 0;           // metres added when ways are compared, for whatever makes this one difficult
    std::optional<Vec3> corner;  // the first that isn't reached yet, if there is one before the goal
};
}

constexpr float unreachable = 10'000;  // metres of penalty

static uint32_t Scenery() {
    return Layers::Mask({"Default", "Terrain"});
}

// A moving vehicle turns towards its target in an arc, unless it hovers. If the target lies inside the circle of that arc, the vehicle
// would circle around it for ever. Otherwise the penalty is the length of the turn. Other vehicles don't stay there, so they need none.
static float TurningPenalty(VehicleController& me, SceneObject& target) {
    const auto flight = me.object.Get<FlightController>();
    const bool hovers = flight && flight->minSpeed == 0;
    if (hovers || target.Get<VehicleController>()) return 0;

    const float radius = std::abs(me.ForwardSpeed()) / me.object.Get<RigidBody>()->fastestSpin;
    const Vec3 seen = me.object.World().DirectionInside(target.Position() - me.object.Position());
    const float aside = std::hypot(seen.x, seen.y);
    return std::hypot(aside - radius, seen.z) < radius ? unreachable : radius * std::atan2(aside, seen.z);
}

// A bonus below a bridge can't be seen from above, and can only be taken by flying under the bridge.
static float RoofPenalty(SceneObject& target) {
    constexpr float highest = 60;  // metres
    if (target.Get<VehicleController>()) return 0;
    return Physics::Ray(target.Position(), Vec3::Up, highest, Scenery(), Physics::Triggers::Ignored) ? unreachable : 0;
}

// The way leads along the map's NavigationSurface, which is for vehicles on the ground. For flying vehicles, and on maps without one, it is
// a straight line. Targets that can't be reached come after all others.
static Way WayTo(SceneObject& target) {
    constexpr float reached = 8;  // metres: a nearer corner counts as reached
    const auto vehicle = BattleController::MyVehicle();
    const Vec3 me = vehicle->object.Position(), goal = target.Position();
    const auto flight = vehicle->object.Get<FlightController>();
    NavigationPath path;
    Way way{Distance(me, goal)};
    if (flight || !Navigation::FindPath(me, goal, Navigation::AllAreas, path)) {
        way.penalty = TurningPenalty(*vehicle, target) + (flight ? RoofPenalty(target) : 0);
        return way;
    }
    if (path.status != NavigationPath::Status::Complete) return {way.length, unreachable};

    way.length = 0;
    for (size_t i = 1; i < path.corners.size(); ++i) {
        way.length += Distance(path.corners[i - 1], path.corners[i]);
        if (!way.corner && i + 1 < path.corners.size() && way.length > reached) way.corner = path.corners[i];
    }
    return way;
}

// Compares the ways, not the straight lines. Otherwise the arrow would point into cliffs, and change its target while the player drives
// around them. The arrow leaves its target only for a clearly nearer one. Otherwise it would send the player to and fro between two.
BattleTutorial::Goal BattleTutorial::Nearest(const std::vector<Ref<SceneObject>>& targets) {
    constexpr float clearly = 20;  // metres
    const auto shown = ArrowTarget();
    const bool isMarked = !nextCorner;  // the mark is on the target itself, not at a corner of the way
    Ref<SceneObject> nearest;
    Way shortest;
    for (const auto& target : targets) {
        Way way = WayTo(*target);
        if (target != shown) way.penalty += clearly;
        if (nearest && way.length + way.penalty >= shortest.length + shortest.penalty) continue;
        nearest = target;
        shortest = way;
    }
    nextCorner = shortest.corner;
    if (!nearest) return {};

    // Players find their own way around a rock or a fence, so that is no detour. For a target that has the mark, the way may be even
    // longer. Otherwise the mark would jump to and fro between target and corner.
    const bool keepsMark = isMarked && nearest == shown;
    const float detour = keepsMark ? 2 : 1.3f;  // times the straight distance
    const float straight = Distance(BattleController::MyVehicle()->object.Position(), nearest->Position());
    return {nearest, keepsMark, shortest.length > detour * straight};
}

// ---- The signs that show the way

void BattleTutorial::SetUpArrow() {
    signs->AttachTo(&BattleCamera::Instance->object, /*canFly=*/false);
}

void BattleTutorial::AttachArrowToFlightCamera() {
    signs->AttachTo(&FlightCameraController::FlightCamInstance->object.GetFirstBelow<Camera>()->object, /*canFly=*/true);
}

Ref<SceneObject> BattleTutorial::ArrowTarget() const {
    if (bonusFindingRoutine.Running() && closestBonus) return &closestBonus->object;
    return enemyFindingRoutine.Running() ? closestEnemy : nullptr;
}

void BattleTutorial::PointAtTarget() {
    constexpr float overGround = 1.4f;  // metres
    const auto target = ArrowTarget();
    if (!target)
        signs->Hide();
    else if (nextCorner)
        signs->ShowPlace(*nextCorner, overGround);
    else if (target == closestEnemy)
        signs->ShowEnemy(*target->Get<VehicleController>());
    else
        signs->ShowPlace(target->Position(), target->Get<Collider>()->Bounds().Size().y / 2);
}

// ---- What lessons wait for

Routine BattleTutorial::CheckProgress(BattleLessons lesson, Sprites control, float goal, Progress progress) {
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle) co_return;
    for (float done = 0; done < goal;) {
        const Pose before = vehicle->object.World();
        co_await NextFrame;
        done += progress(before, vehicle->object.World());
    }
    Accomplish(lesson, control);
}

Routine BattleTutorial::CheckCounter(BattleLessons lesson, Sprites control, BattleCounter counter, int goal) {
    while (BattleStatisticsManager::BattleStats()[counter] < goal) co_await NextFrame;
    Accomplish(lesson, control);
}

// ---- First and last words

Routine BattleTutorial::GreetingsCommander() {
    constexpr auto silence = static_cast<VoiceEventKey>(-1);  // no voice line for the message itself: VoiceRequired below plays it
    co_await ShowTutorMessage(KeyGreetings(), silence);
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(VoiceEventKey::GreetingsComander));
    co_await Seconds(4);
    Accomplish(BattleLessons::greetings);
    co_await HideTutorMessage();
}

Routine BattleTutorial::ShowReminder() {
    co_await ShowTutorMessage(KeyReminder(), KeyVoiceReminder());
    co_await Seconds(10);
    co_await HideTutorMessage();
    co_await Seconds(emersion->clip->length);  // the panel has gone by now; this is a moment's pause before what follows
}

// ---- Moving

Routine BattleTutorial::MoveLesson() {
    return TeachMoving(VoiceEventKey::TankMoveLessonJoystick);
}

Routine BattleTutorial::TeachMoving(VoiceEventKey voice) {
    co_await BeginLesson(BattleLessons::move, KeyMove(), voice);
    ShowBlinking(Controls::MoveJoystickSprites());
    SwitchOnMoveJoystick();
    co_await CheckIfMoveLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorial::CheckIfMoveLessonIsDone() {
    return CheckProgress(
        BattleLessons::move, Controls::MoveJoystickSprites(), goalDistanceMoveLesson,
        [](const Pose& before, const Pose& now) { return ProjectOnPlane(now.position - before.position, Vec3::Up).Length(); });
}

// ---- Picking up a bonus

Routine BattleTutorial::PickUpBonusLesson() {
    co_await BeginLesson(BattleLessons::pickUpBonus, KeyPickUpBonus(), VoiceEventKey::BonusPickUpLesson);
    checkingIfBonusLessonIsDone = CheckIfPickUpBonusLessonIsDone();
    co_await checkingIfBonusLessonIsDone;
    co_await HideTutorMessage();
}

Routine BattleTutorial::CheckIfPickUpBonusLessonIsDone() {
    bonusFindingRoutine = Run(GetClosestBonus());
    Dispatcher::Subscribe(EventId::ItemTaken, this, &BattleTutorial::OnPickUpBonus);
    while (!closestBonus && !bonusLessonIsDone) co_await NextFrame;  // the player may take the only one before it is found

    SetUpArrow();
    for (; !bonusLessonIsDone; co_await NextPhysicsStep) PointAtTarget();

    signs->Hide();
    bonusFindingRoutine.Stop();
    Accomplish(BattleLessons::pickUpBonus);
    Dispatcher::Unsubscribe(EventId::ItemTaken, this, &BattleTutorial::OnPickUpBonus);
}

static bool IsInView(SceneObject& bonus) {
    return !Physics::Line(Camera::Main()->object.Position(), bonus.Position() + Vec3::Up, Scenery(), Physics::Triggers::Ignored);
}

// A bonus that the player can see gets the mark itself. If the mark were at a corner of the way, the player would look for the bonus there.
Routine BattleTutorial::GetClosestBonus() {
    for (;; co_await Seconds(1)) {
        std::vector<Ref<SceneObject>> bonuses;
        for (const auto& item : BonusDispatcher::BonusItems())
            if (item && item->IsMapBonus()) bonuses.emplace_back(&item->object);
        const auto [nearest, keepsMark, isDetour] = Nearest(bonuses);
        if (!nearest) continue;
        closestBonus = nearest->Get<BonusItem>();
        if (!isDetour && (keepsMark || IsInView(*nearest))) nextCorner.reset();
    }
}

void BattleTutorial::OnPickUpBonus(const TakenItem& taken) {
    if (taken.takerId == BattleController::MyPlayerId()) bonusLessonIsDone = true;
}

// ---- Firing

Routine BattleTutorial::FireLesson() {
    co_await BeginLesson(BattleLessons::fire, KeyFire(), VoiceEventKey::FireLessonJoystick);
    ShowBlinking(Controls::PrimaryFireBtnSprites());
    AllowPrimaryFire();
    co_await CheckIfFireLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorial::CheckIfFireLessonIsDone() {
    return CheckCounter(BattleLessons::fire, Controls::PrimaryFireBtnSprites(), BattleCounter::Shoots, goalShoots);
}

// ---- Destroying enemies

Routine BattleTutorial::KillEnemiesLesson() {
    co_await CreateBots(GoalBotKills());
    co_await BeginKillEnemiesLesson();
    co_await CheckIfKillEnemiesLessonIsDone();
    co_await HideTutorMessage();
}

// Requests one bot in each frame. The lesson begins before they have all appeared.
Routine BattleTutorial::CreateBots(int count) {
    for (int made = 0; made < count; ++made) {
        BotDispatcher::Instance->CreateBotForCurrentProject();
        co_await NextFrame;
    }
}

// Only vehicles that fly have these arrows.
static void ShowEnemyPointers(bool on) {
    if (const auto pointers = Scenes::FindFirst<EnemyPointers>(HiddenToo)) pointers->object.Active(on);
}

Routine BattleTutorial::BeginKillEnemiesLesson() {
    enemyFindingRoutine = Run(GetClosestEnemy());
    co_await BeginLesson(BattleLessons::killEnemies, KeyKillEnemies(), VoiceEventKey::KillEnemiesLesson);
}

Routine BattleTutorial::CheckIfKillEnemiesLessonIsDone() {
    SetUpArrow();
    for (; !allBotsDead; co_await NextPhysicsStep) PointAtTarget();

    signs->Hide();
    enemyFindingRoutine.Stop();
    ShowEnemyPointers(true);
    Accomplish(BattleLessons::killEnemies);
}

// Whether nothing is between `from` and this height of the enemy: 0 is its lowest point, 1 its highest.
static bool IsOpen(Vec3 from, VehicleController& enemy, float height) {
    const Box body = enemy.GetEntireAimBounds();
    const Vec3 middle = body.Centre(), aim{middle.x, Lerp(body.min.y, body.max.y, height), middle.z};
    return !Physics::Line(from, aim, Scenery(), Physics::Triggers::Ignored);
}

// If the enemy is behind a wall, its upper half is enough.
static bool CanHit(VehicleController& enemy) {
    const auto me = BattleController::MyVehicle();
    const auto gun = me->ShotPoint();
    return IsOpen(gun ? gun->Position() : me->object.Position(), enemy, 0.75f);
}

// True even if only the enemy's turret shows above a bank, or if a rock would stop the shell.
static bool CanSee(VehicleController& enemy) {
    return enemy.IsSeenByCamera() && IsOpen(Camera::Main()->object.Position(), enemy, 1);
}

// Enemies that the player can see or hit come first, and get the mark themselves, because players would shoot at a mark at a corner of the
// way. An enemy just behind a rock gets it, too, because its name is visible above the rock.
Routine BattleTutorial::GetClosestEnemy() {
    for (;; co_await Seconds(1)) {
        std::vector<Ref<SceneObject>> enemies, open;
        for (const auto& [id, vehicle] : BattleController::allVehicles) {
            if (!vehicle || !vehicle->IsAvailable() || vehicle->IsMain()) continue;
            enemies.emplace_back(&vehicle->object);
            if (CanHit(*vehicle) || CanSee(*vehicle)) open.emplace_back(&vehicle->object);
        }
        const auto nearest = Nearest(open.empty() ? enemies : open);
        closestEnemy = nearest.object;
        ShowEnemyPointers(!closestEnemy);  // they would lead elsewhere than the lesson's own arrow
        if (!open.empty() || !nearest.isDetour) nextCorner.reset();
    }
}

// Every wreck counts, even the player's own: the bots don't respawn, and players who keep losing still get to the end.
void BattleTutorial::CountBotKills() {
    allBotsDead = ++botKills >= GoalBotKills();
}
