#include "game/training/BattleTutorialAircrafts.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/objects/Scenes.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/hud/controls/GUIControlSpriteGroups.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/vehicles/flying/FlightController.h"

SCENE_CLASS(BattleTutorialAircrafts, BattleTutorialFlights)

using Controls = GUIControlSpriteGroups;

// Waits until the player flies and no window is open. The lesson moves the player by a respawn, which would close the statistics table,
// although the player may be waiting there to respawn, or want to leave.
static Until PlayerFlies() {
    return {[] { return BattleController::MyVehicle()->IsAvailable() && !BattleGUI::IsWindowOnScreen(); }};
}

Routine BattleTutorialAircrafts::FireLesson() {
    co_await BeginLesson(BattleLessons::fire, KeyFire(), VoiceEventKey::AircraftMissileLessonTouch);
    co_await MissileExercise(/*byTouch=*/true);
    co_await HideTutorMessage();
}

Routine BattleTutorialAircrafts::MissileExercise(bool byTouch) {
    // 1. The player flies straight on. Their gun does no damage for the rest of this battle, so that they use missiles.
    const auto me = BattleController::MyVehicle();
    me->data->attack = 0;
    co_await PutPlayerAtStart();
    SwitchSteering(/*on=*/false, byTouch);
    Controls::SetActiveSpriteGroups(Controls::PrimaryFireBtnSprites(), true);
    AllowPrimaryFire();

    // 2. The target, which one missile destroys. A bot moves to its own spawn point in the frame after it is ready, so it is placed ahead
    // of the player only then.
    co_await CreateBots(1);
    co_await Until{[] { return bool(GetFirstBot()); }};
    co_await NextFrame;
    const auto bot = GetFirstBot();
    me->data->rocketAttack = 2 * bot->MaxArmor();
    PutBotAhead(bot);

    // 3. The player can't follow a target that has escaped or crashed, so both start again.
    constexpr double patience = 4;  // seconds without a target
    for (double lastAimed = Now::time; BattleStatisticsManager::BattleStats()[BattleCounter::Shoots_SACLOS] < goalShoots;
         co_await NextFrame) {
        if (me->TargetAimed()) lastAimed = Now::time;
        if (Now::time < lastAimed + patience) continue;
        co_await PutPlayerAtStart();
        PutBotAhead(bot);
        lastAimed = Now::time;
    }

    // 4. The player sees the missile arrive and the wreck fall. Then the battle goes on from the usual spawn points.
    constexpr double longestWay = 5, fall = 3;  // seconds; the missile may miss
    const double launched = Now::time;
    co_await Until{[&] { return !bot->IsAvailable() || Now::time > launched + longestWay; }};
    co_await Seconds(fall);
    co_await PlayerFlies();
    SwitchSteering(/*on=*/true, byTouch);
    me->MakeRespawn(/*restoreLife=*/true);
    if (bot->Armor() > 0) bot->MakeRespawn(/*restoreLife=*/false);
    Accomplish(BattleLessons::fire);
}

// The plane of the fire lesson is one of the enemies.
Routine BattleTutorialAircrafts::KillEnemiesLesson() {
    co_await CreateBots(GoalBotKills() - 1);
    co_await BeginKillEnemiesLesson();
    Controls::SetActiveSpriteGroups(Controls::PrimaryFireBtnSprites(), true);
    AllowPrimaryFire();
    co_await CheckIfKillEnemiesLessonIsDone();
    co_await HideTutorMessage();
}

Ref<FlightController> BattleTutorialAircrafts::GetFirstBot() {
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (vehicle && vehicle->IsInitialized() && vehicle->IsBot()) return vehicle.As<FlightController>();
    return {};
}

// Draws one of the scene's points. The last of several is never drawn, which makes no difference to the lesson.
Pose BattleTutorialAircrafts::GetFireLessonSpawnPoint() {
    const auto points = Scenes::Find("SpawnPoints_Tutorial")->Children();
    return points.at(MiscTools::RandomBetween(0, std::max(int(points.size()) - 2, 0)))->World();
}

Routine BattleTutorialAircrafts::PutPlayerAtStart() {
    co_await PlayerFlies();
    const Pose start = GetFireLessonSpawnPoint();
    BattleController::MyVehicle()->MakeRespawn(start.position, start.rotation, /*restoreLife=*/true);
    co_await NextFrame;  // the player's vehicle is drawn there once before the lesson goes on
}

void BattleTutorialAircrafts::PutBotAhead(const Ref<FlightController>& bot) {
    constexpr float lead = 200, aLittleFaster = 1.07f;  // metres; times the player's speed
    const auto me = BattleController::MyVehicle().As<FlightController>();
    const Vec3 ahead = me->object.Rotation().Forward();
    bot->minSpeed = me->minSpeed * aLittleFaster;  // the bot keeps this for the rest of the battle
    bot->MakeRespawn(me->object.Position() + ahead * lead, Quat::Look(ahead), /*restoreLife=*/true);
}

// With the keyboard there is no stick to show, and the throttle's slider isn't shown again.
void BattleTutorialAircrafts::SwitchSteering(bool on, bool byTouch) {
    if (byTouch) Controls::SetActiveSpriteGroups(Controls::MoveJoystickSprites(), on);
    if (byTouch || !on) Controls::SetActiveSpriteGroups(Controls::ThrottleLevelSprites(), on);
    SwitchJoysticks(on);
    SwitchThrottle(on);
}
