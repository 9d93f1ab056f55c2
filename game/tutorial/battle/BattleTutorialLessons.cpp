// The lessons that all kinds of vehicles share.

#include <cmath>

#include "engine/animation/Animation.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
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
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/tutorial/battle/BattleTutorial.h"
#include "game/tutorial/battle/GoalSigns.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/flying/FlightController.h"

using Controls = GUIControlSpriteGroups;

namespace {
struct Way {
    float length = 0;
    float trouble = 0;           // metres that are added when ways are compared, for what makes this one hard
    std::optional<Vec3> corner;  // the first that isn't reached yet, before the goal itself
};
}

constexpr float unreachable = 10'000;  // metres of trouble

static uint32_t Scenery() {
    return Layers::Mask({"Default", "Terrain"});
}

// Whoever is under way turns to the target in an arc, unless he hovers. If it lies inside the circle of that arc, he would turn round it
// for ever. Other vehicles don't stay there, and so are no trouble.
static float TroubleOfTurning(VehicleController& me, SceneObject& target) {
    const auto flight = me.object.Get<FlightController>();
    const bool hovers = flight && flight->minSpeed == 0;
    if (hovers || target.Get<VehicleController>()) return 0;

    const float radius = std::abs(me.CurrentSpeed()) / me.object.Get<RigidBody>()->fastestSpin;
    const Vec3 seen = me.object.World().DirectionInside(target.Position() - me.object.Position());
    const float aside = std::hypot(seen.x, seen.y);
    return std::hypot(aside - radius, seen.z) < radius ? unreachable : radius * std::atan2(aside, seen.z);
}

// A bonus below a bridge isn't seen from above, and is taken only by flying under the bridge.
static float TroubleOfRoof(SceneObject& target) {
    constexpr float highest = 60;  // metres
    if (target.Get<VehicleController>()) return 0;
    return Physics::Ray(target.Position(), Vec3::Up, highest, Scenery(), Physics::Triggers::Ignored) ? unreachable : 0;
}

// Along the map's ways, which are for vehicles on the ground: for who flies, and where none are known, it is a straight line. A target that
// can't be reached comes after all others.
static Way WayTo(SceneObject& target) {
    constexpr float reached = 8;  // metres: a nearer corner counts as reached
    const auto vehicle = BattleController::MyVehicle();
    const Vec3 me = vehicle->object.Position(), goal = target.Position();
    const auto flight = vehicle->object.Get<FlightController>();
    NavigationPath path;
    Way way{Distance(me, goal)};
    if (flight || !Navigation::FindPath(me, goal, Navigation::AllAreas, path)) {
        way.trouble = TroubleOfTurning(*vehicle, target) + (flight ? TroubleOfRoof(target) : 0);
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

// The way there counts, not the straight line: else the arrow would point into cliffs, and turn to another target while he drives round
// them. It leaves its target only for one that is clearly nearer, or it would send him to and fro between two of them.
BattleTutorial::Goal BattleTutorial::Nearest(const std::vector<Ref<SceneObject>>& targets) {
    constexpr float clearly = 20;  // metres
    const auto shown = ArrowTarget();
    const bool isMarked = !nextCorner;  // the mark stands on the target itself, not at a corner of the way
    Ref<SceneObject> nearest;
    Way shortest;
    for (const auto& target : targets) {
        Way way = WayTo(*target);
        if (target != shown) way.trouble += clearly;
        if (nearest && way.length + way.trouble >= shortest.length + shortest.trouble) continue;
        nearest = target;
        shortest = way;
    }
    nextCorner = shortest.corner;
    if (!nearest) return {};

    // Round a rock or a fence he finds his way by himself: that is no detour. For a target that has the mark the way may be even longer, or
    // the mark would jump to and fro between it and the corner.
    const bool keepsMark = isMarked && nearest == shown;
    const float detour = keepsMark ? 2 : 1.3f;  // times the straight way
    const float straight = Distance(BattleController::MyVehicle()->object.Position(), nearest->Position());
    return {nearest, keepsMark, shortest.length > detour * straight};
}

// ---- The signs that show the way

void BattleTutorial::SetUpArrow() {
    signs->HangBelow(&BattleCamera::Instance->object, /*canFly=*/false);
}

void BattleTutorial::HangArrowBelowFlightCamera() {
    signs->HangBelow(&FlightCameraController::FlightCamInstance->object.GetFirstBelow<Camera>()->object, /*canFly=*/true);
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
    for (float odometer = 0; odometer < goal;) {
        const Pose before = vehicle->object.World();
        co_await NextFrame;
        odometer += progress(before, vehicle->object.World());
    }
    Accomplish(lesson, control);
}

Routine BattleTutorial::CheckCounter(BattleLessons lesson, Sprites control, std::string counter, int goal) {
    while (BattleStatisticsManager::BattleStats()[counter] < goal) co_await NextFrame;
    Accomplish(lesson, control);
}

// ---- First and last words

Routine BattleTutorial::GreetingsCommander() {
    constexpr auto silence = static_cast<VoiceEventKey>(-1);  // the message itself says nothing: VoiceRequired below does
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
    co_await Seconds(emersion->clip->length);  // the panel has gone by now: a moment's pause before what follows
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
    checkingIfBonusLessonIsDone = CheckIfPickUpBonusLessonIsDone();
    co_await BeginLesson(BattleLessons::pickUpBonus, KeyPickUpBonus(), VoiceEventKey::BonusPickUpLesson);
    co_await checkingIfBonusLessonIsDone;
    co_await HideTutorMessage();
}

Routine BattleTutorial::CheckIfPickUpBonusLessonIsDone() {
    bonusFindingRoutine = Run(GetClosestBonus());
    Dispatcher::Subscribe(EventId::ItemTaken, {this, &BattleTutorial::OnPickUpBonus});
    while (!closestBonus && !bonusLessonIsDone) co_await NextFrame;  // he may take the only one before it is found

    SetUpArrow();
    for (; !bonusLessonIsDone; co_await NextPhysicsStep) PointAtTarget();

    signs->Hide();
    bonusFindingRoutine.Stop();
    Accomplish(BattleLessons::pickUpBonus);
    Dispatcher::Unsubscribe(EventId::ItemTaken, {this, &BattleTutorial::OnPickUpBonus});
}

static bool IsInView(SceneObject& bonus) {
    return !Physics::Line(Camera::Main()->object.Position(), bonus.Position() + Vec3::Up, Scenery(), Physics::Triggers::Ignored);
}

// A bonus that he sees is marked itself. With the mark at a corner of the way he would look for the bonus there.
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
    return CheckCounter(BattleLessons::fire, Controls::PrimaryFireBtnSprites(), "Shoots", goalShoots);
}

// ---- Destroying enemies

int BattleTutorial::GoalBotKills() const {
    return GameData::IsGame(Game::Yselle | Game::Nortage) ? 2 : goalBotKills;
}

Routine BattleTutorial::KillEnemiesLesson() {
    co_await CreateBots(GoalBotKills());
    co_await BeginKillEnemiesLesson();
    co_await CheckIfKillEnemiesLessonIsDone();
    co_await HideTutorMessage();
}

// Asks for one in each frame. The lesson begins before they have all appeared.
Routine BattleTutorial::CreateBots(int count) {
    for (int made = 0; made < count; ++made) {
        BotDispatcher::Instance->CreateBotForCurrentProject();
        co_await NextFrame;
    }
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
    Accomplish(BattleLessons::killEnemies);
}

// Nothing stands between there and this height of the enemy: 0 is his lowest point, 1 his highest.
static bool IsOpen(Vec3 from, VehicleController& enemy, float height) {
    const Box body = enemy.GetEntireAimBounds();
    const Vec3 middle = body.Centre(), aim{middle.x, Lerp(body.min.y, body.max.y, height), middle.z};
    return !Physics::Line(from, aim, Scenery(), Physics::Triggers::Ignored);
}

// Of who stands behind a wall, the upper half is enough.
static bool CanHit(VehicleController& enemy) {
    const auto me = BattleController::MyVehicle();
    const auto gun = me->ShotPoint();
    return IsOpen(gun ? gun->Position() : me->object.Position(), enemy, 0.75f);
}

// Even if only his turret looks over a bank, or a rock would stop the shell.
static bool CanSee(VehicleController& enemy) {
    return enemy.IsSeenByCamera() && IsOpen(Camera::Main()->object.Position(), enemy, 1);
}

// Enemies whom he sees or can hit come first, and are marked themselves: he would shoot at a mark that stands at a corner of the way. So
// is an enemy just behind a rock, as his name is seen above it.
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
        if (!open.empty() || !nearest.isDetour) nextCorner.reset();
    }
}

// Every wreck counts, his own too: the bots don't come back, and who keeps losing still gets to the end.
void BattleTutorial::CountBotKills() {
    allBotsDead = ++botKills >= GoalBotKills();
}
