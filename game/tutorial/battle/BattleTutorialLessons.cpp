// The lessons that all kinds of vehicles share.

#include <cmath>

#include "engine/animation/Animation.h"
#include "engine/drawing/Camera.h"
#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/tutorial/battle/BattleTutorial.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/flying/FlightController.h"
#include "game/world/map/Map.h"

using Controls = GUIControlSpriteGroups;

namespace {
struct Way {
    float length = 0;
    float trouble = 0;           // metres that count when ways are compared
    std::optional<Vec3> corner;  // the first that isn't reached yet, before the goal itself
};
}

constexpr float unreachable = 10'000;

static uint32_t Scenery() {
    return Layers::Mask({"Default", "Terrain"});
}

// Where no ways are known it is straight. So it is for who flies: the ways below him are those of bots. What can't be reached is
// further than all else.
static Way WayTo(Vec3 goal) {
    constexpr float reached = 8;
    const auto vehicle = BattleController::MyVehicle();
    const Vec3 me = vehicle->object.Position();
    NavigationPath path;
    Way way{Distance(me, goal)};
    if (vehicle.As<FlightController>() || !Navigation::FindPath(me, goal, Navigation::AllAreas, path)) return way;
    if (path.status != NavigationPath::Status::Complete) return {way.length, unreachable};

    way.length = 0;
    for (size_t i = 1; i < path.corners.size(); ++i) {
        way.length += Distance(path.corners[i - 1], path.corners[i]);
        if (!way.corner && i + 1 < path.corners.size() && way.length > reached) way.corner = path.corners[i];
    }
    return way;
}

// By the way and not as the crow flies: else the arrow would point into cliffs, and turn round to another while he goes about them.
// It leaves what it shows only for what is clearly nearer, or it would send who passes between two of them to and fro.
Ref<SceneObject> BattleTutorial::Nearest(const std::vector<Ref<SceneObject>>& targets) {
    constexpr float clearly = 20;  // metres
    const auto shown = ArrowTarget();
    Ref<SceneObject> nearest;
    Way shortest;
    for (const auto& target : targets) {
        Way way = WayTo(target->Position());
        if (target != shown) way.trouble += clearly;
        if (nearest && way.length + way.trouble >= shortest.length + shortest.trouble) continue;
        nearest = target;
        shortest = way;
    }
    nextCorner = shortest.corner;
    metresToTarget = static_cast<int>(std::lround(shortest.length));
    return nearest;
}

// Round a rock or a fence he finds his way without a mark.
static bool IsDetour(SceneObject& target, int metresToGo) {
    constexpr float detour = 1.3f;  // times the straight way
    return static_cast<float>(metresToGo) > detour * Distance(BattleController::MyVehicle()->object.Position(), target.Position());
}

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
    constexpr auto silence = static_cast<VoiceEventKey>(-1);
    co_await ShowTutorMessage(KeyGreetings(), silence);
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(static_cast<int>(VoiceEventKey::GreetingsComander)));
    co_await Seconds(4);
    Accomplish(BattleLessons::greetings);
    co_await HideTutorMessage();
}

Routine BattleTutorial::ShowReminder() {
    co_await ShowTutorMessage(KeyReminder(), KeyVoiceReminder());
    co_await Seconds(10);
    co_await HideTutorMessage();
    co_await Seconds(emersion->clip->length);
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
    while (!closestBonus) co_await NextFrame;

    SetUpArrow();
    for (; !bonusLessonIsDone; co_await NextPhysicsStep) PointAtTarget();

    HideArrow();
    bonusFindingRoutine.Stop();
    Accomplish(BattleLessons::pickUpBonus);
    Dispatcher::Unsubscribe(EventId::ItemTaken, {this, &BattleTutorial::OnPickUpBonus});
}

static bool Flies(VehicleController& vehicle) {
    return bool(vehicle.object.Get<FlightController>());
}

// He gets there straight on: nothing lies between that he would have to climb, break or open.
static bool IsOpenWay(VehicleController& me, Vec3 place) {
    constexpr float clearance = 0.35f, detour = 1.05f;  // metres; times the straight way
    const float radius = Flies(me) ? 8 : 2;
    const Vec3 here = me.object.Position(), way = place - here, lift = Vec3::Up * (Flies(me) ? 0 : radius + clearance);
    const uint32_t obstacles = Scenery() | Layers::Mask({"Debris", "Sensor"});
    if (Physics::SphereSweep(here + lift, radius, way.Normalised(), way.Length(), obstacles)) return false;
    const Way path = WayTo(place);
    return path.length + path.trouble < detour * way.Length();
}

static Vec3 OnGround(Vec3 place) {
    constexpr float hill = 10;  // metres
    const auto ground = Physics::Ray(place + Vec3::Up * hill, -Vec3::Up, 2 * hill, Layers::Mask({"Terrain"}));
    return ground ? ground.point : place;
}

// Inside the map, with room beside and behind it, and as near to straight ahead of him as there is such a place.
static std::optional<Vec3> PlaceAhead(VehicleController& me, float widest) {
    constexpr float driving = 30, secondsOfFlight = 5, step = 15, room = 0.2f;  // metres; degrees; of the way there
    const Vec3 here = me.object.Position(), ahead = ProjectOnPlane(me.object.World().rotation * Vec3::Forward, Vec3::Up).Normalised();
    const float farthest = Flies(me) ? secondsOfFlight * me.MaxSpeed() : driving;
    const auto sky = Map::OutOfMapWarningCol();
    for (float turn = 0; turn <= widest; turn = turn > 0 ? -turn : step - turn)
        for (const float distance : {farthest, 0.7f * farthest}) {
            const Vec3 way = Quat::AngleAxis(turn, Vec3::Up) * ahead * distance, beside = Cross(Vec3::Up, way) * room;
            const Vec3 place = Flies(me) ? here + way : OnGround(here + way), behind = place + way * room;
            if (sky && !sky->Bounds().Contains(place)) continue;
            if (IsOpenWay(me, place) && IsOpenWay(me, behind + beside) && IsOpenWay(me, behind - beside)) return place;
        }
    return {};
}

// He has passed it by or gone elsewhere.
static bool IsMissed(VehicleController& me, Vec3 place) {
    constexpr float widest = 80, beside = 8, farthest = 45;  // degrees; metres, the last of driving
    const Vec3 way = place - me.object.Position();
    if (way.Length() > beside && Angle(way, me.object.World().rotation * Vec3::Forward) > widest) return true;
    if (Flies(me)) return !IsOpenWay(me, place);
    const Way path = WayTo(place);
    return path.length + path.trouble > farthest;
}

// There is only this one. It lies before him in the open, and does so again when he has missed it: who can't steer yet gets it at the next
// try, and who can't turn so sharply doesn't circle about it.
Routine BattleTutorial::GetClosestBonus() {
    constexpr float anywhere = 180, inHisPicture = 60;  // degrees to either side
    BonusDispatcher::Instance->GenerateMapBonuses(1);
    Ref<BonusItem> bonus;
    for (; !bonus; co_await NextFrame)
        for (const auto& item : BonusDispatcher::BonusItems())
            if (item->IsMapBonus()) bonus = item;

    for (; bonus; co_await Seconds(0.5)) {
        const auto me = BattleController::MyVehicle();
        if (!me || !me->IsAvailable() || (closestBonus && !IsMissed(*me, bonus->object.Position()))) continue;
        if (const auto place = PlaceAhead(*me, closestBonus ? inHisPicture : anywhere))
            bonus->object.Position(*place + Vec3::Up * bonus->levitationHeight);
        closestBonus = bonus;
    }
}

void BattleTutorial::OnPickUpBonus(EventId, EventInfo* info) {
    const auto taken = TakenItem::Of(info);
    if (taken && taken->takerId == BattleController::MyPlayerId()) bonusLessonIsDone = true;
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

// One a frame. Nobody waits for them to appear.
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

    HideArrow();
    enemyFindingRoutine.Stop();
    Accomplish(BattleLessons::killEnemies);
}

// To this height of him: 1 is his highest point.
static bool IsOpen(Vec3 from, VehicleController& enemy, float height) {
    const Box body = enemy.GetEntireAimBounds();
    const Vec3 middle = body.Centre(), aim{middle.x, Lerp(body.min.y, body.max.y, height), middle.z};
    return !Physics::Line(from, aim, Scenery(), Physics::Triggers::Ignored);
}

// His upper half at least, as over a wall.
static bool CanHit(VehicleController& enemy) {
    const auto me = BattleController::MyVehicle();
    const auto gun = me->ShotPoint();
    return IsOpen(gun ? gun->Position() : me->object.Position(), enemy, 0.75f);
}

// Though it is only his turret that looks over a bank, or a rock would stop the shell.
static bool CanSee(VehicleController& enemy) {
    return enemy.IsSeenByCamera() && IsOpen(Camera::Main()->object.Position(), enemy, 1);
}

// Whom he sees or can hit comes first, and needs no way: a mark on the grass beside such a one would be shot at. Nor does who is just
// behind a rock, where his name is seen.
Routine BattleTutorial::GetClosestEnemy() {
    for (;; co_await Seconds(1)) {
        std::vector<Ref<SceneObject>> enemies, open;
        for (const auto& [id, vehicle] : BattleController::allVehicles) {
            if (!vehicle || !vehicle->IsAvailable() || vehicle->IsMain()) continue;
            enemies.emplace_back(&vehicle->object);
            if (CanHit(*vehicle) || CanSee(*vehicle)) open.emplace_back(&vehicle->object);
        }
        closestEnemy = Nearest(open.empty() ? enemies : open);
        if (closestEnemy && (!open.empty() || !IsDetour(*closestEnemy, metresToTarget))) nextCorner.reset();
    }
}

// Every wreck counts, his own too: the bots don't come back, and who keeps losing still gets to the end.
void BattleTutorial::CountBotKills() {
    allBotsDead = ++botKills >= GoalBotKills();
}
