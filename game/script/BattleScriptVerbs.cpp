#include "game/script/BattleScriptVerbs.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Layers.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/peers/Place.h"
#include "game/script/Autopilot.h"
#include "game/script/BattleWatch.h"
#include "game/script/ViewWatch.h"
#include "game/training/BattleTutorial.h"
#include "game/vehicles/flying/FlightController.h"

namespace {
using Words = const std::vector<std::string>&;
// Each verb returns the reason why its line can't be done yet, or `done`, an empty text.
const std::string done, notInPlay = "the player's vehicle isn't in play", noEnemy = "no enemy is in play", unwatched = "nobody watches",
                        onTheWay = "the enemy is far away";

bool IsInPlay() {
    return BattleController::PlayerInBattle() && BattleController::MyVehicle() && BattleController::MyVehicle()->IsAvailable();
}

// ---- Waiting

InputScript::Verb AtLeast(std::function<double()> count) {
    return {1, [count](Words words) { return count() >= std::atof(words[0].c_str()) ? done : Format("it is only {0}", count()); }};
}

double Vehicles(bool bots) {
    return std::ranges::count_if(BattleController::allVehicles, [&](const auto& entry) {
        return entry.second && entry.second->IsInitialized() && entry.second->IsBot() == bots;
    });
}

double Mine(int PlayerStat::* figure) {
    const auto me = BattleController::MyVehicle();
    return me ? *me->statistics.*figure : 0;
}

// Metres from where the vehicle was when the line began to wait.
InputScript::Verb HasMoved() {
    return {1, [start = std::make_shared<std::optional<Vec3>>()](Words words) {
                if (!IsInPlay()) {
                    start->reset();
                    return notInPlay;
                }
                const Vec3 here = BattleController::MyVehicle()->object.Position();
                if (!*start) *start = here;
                const float way = ProjectOnPlane(here - **start, Vec3::Up).Length();
                if (way < std::atof(words[0].c_str())) return Format("it has moved only {0} metres", way);
                start->reset();
                return done;
            }};
}

// The closing reminder isn't a lesson, so it is recognised by its text.
std::string TutorSays(Words words) {
    const auto tutorial = BattleTutorial::Instance;
    if (!tutorial || !tutorial->TutorMessageVisible) return "the tutor says nothing";
    const auto says = [&](const std::string& key) { return *tutorial->LblTutorMessage()->text == Localizer::GetText(key); };
    const std::string lesson = says(tutorial->KeyReminder()) ? "reminder" : ToString(BattleTutorial::CurrentBattleLesson());
    return lesson == words[0] ? done : "the lesson is " + lesson;
}

// ---- Acting

std::string EnterBattle(Words words) {
    const auto map = FromString<MapId>(words[0]);
    const auto mode = FromString<GameData::GameMode>(words[1]);
    if (!map || !mode) return "expected a map's scene, and Deathmatch or Team";
    if (!HangarController::IsReady()) return "the hangar isn't ready";
    GameData::Mode(*mode);
    if (!GameData::IsMode(*mode)) return "the mode isn't open to the player";
    HangarController::Instance->EnterBattle(*map);
    return done;
}

// Returns true once the vehicle may be put there. Alone in the room it may jump. Other players' devices wouldn't believe a jump across the
// map, so with them it flies there first, no faster than they think it can.
bool GoTo(Vec3 there, float near, VehicleController& me) {
    constexpr float share = 0.8f;  // of that speed, because frames don't take equally long everywhere
    const Room* room = Realtime().CurrentRoom();
    const Vec3 here = me.object.Position();
    const float way = Distance(here, there);
    if (!room || room->players.size() < 2 || way < near) return true;
    const Vec3 aboveTheHills = there + Vec3::Up * std::min(30.f, way / 4);
    me.object.Position(MoveTowards(here, aboveTheHills, share * Peers::FastestOf(me) * Now::frameTime));
    me.rb->Velocity({});
    return false;
}

// Turns to another side in each frame, and to all of them in turn.
Quat NextSide(float pitch) {
    constexpr float degreesAFrame = 47;  // has no divisor in common with 360
    return Quat::Euler(pitch, float(Now::frame % 360) * degreesAFrame, 0);
}

// Aircraft point their nose at the enemy from behind, where shots need no lead. While something is in the way, they try one side after
// another, slightly from above.
std::string ChaseEnemy(VehicleController& me, VehicleController& enemy) {
    constexpr float distance = 60;  // metres
    const Vec3 there = enemy.TargetPoint();
    if (!GoTo(there, 1.5f * distance, me)) return onTheWay;
    const auto isAimedFrom = [&](Vec3 place) {
        me.object.World({place, Quat::Look(there - place)});
        me.rb->Spin({});
        me.Aiming();
        return me.TargetAimed();
    };
    const Vec3 way = enemy.Velocity().Length() > 1 ? enemy.Velocity().Normalised() : enemy.object.Rotation().Forward();
    const Vec3 aside = NextSide(/*pitch=*/20).Forward();
    return isAimedFrom(there - way * distance) || isAimedFrom(there - aside * distance) ? done : "no enemy gets into the sight";
}

// Turns the gun on the nearest enemy. While something is in the way, the vehicle is moved to one side of the enemy after another.
std::string AimAtEnemy(Words words) {
    const bool closely = words[0] == "closely";
    const float distance = closely ? 8 : 16;  // within 8 metres there is no room for a crest that blocks missiles but not the view
    const auto me = BattleController::MyVehicle(), enemy = Autopilot::NearestEnemy();
    if (!IsInPlay() || !enemy) return IsInPlay() ? noEnemy : notInPlay;
    if (me.As<FlightController>()) return ChaseEnemy(*me, *enemy);
    const Vec3 there = enemy->object.Position();
    const auto isAimed = [&] {
        const Vec3 way = me->object.World().PointInside(there);
        if (me->Turret()) me->Turret()->pose.rotation = Quat::Euler(0, std::atan2(way.x, way.z) * Degrees, 0);
        me->Aiming();
        return me->TargetAimed();
    };
    const bool isTooFar = closely && Distance(me->object.Position(), there) > 1.5f * distance;
    if (!isTooFar && isAimed()) return done;
    if (!GoTo(there, 1.5f * distance, *me)) return onTheWay;

    Vec3 place = there + NextSide(/*pitch=*/0).Forward() * distance;
    Navigation::Nearest(place, place, distance);
    me->object.Position(place + Vec3::Up * 0.3f);
    me->object.Rotation(Quat::Look(ProjectOnPlane(there - place, Vec3::Up)));
    return isAimed() ? done : "no enemy gets into the sight";
}

// Fires real shots until the player has one more kill, or with "all" until no enemy is in play. A vehicle that this device runs is
// destroyed by the first hit. Other players' devices wouldn't believe in such a gun, so against them it stays as it is.
InputScript::Verb DestroyEnemy() {
    struct Hunt {
        double killsBefore;
        int ownAttack;  // restored only at the end, because shells in flight read it when they hit
        double nextShot = 0;
    };
    return {1, [state = std::make_shared<std::optional<Hunt>>()](Words words) -> std::string {
                constexpr int overkill = 4;           // a hit does only a part of the gun's damage
                constexpr double betweenShots = 0.3;  // seconds; a shell arrives within this time
                const auto me = BattleController::MyVehicle();
                if (!me) return notInPlay;
                auto& hunt = *state;
                if (!hunt) hunt = Hunt{Mine(&PlayerStat::kills), me->data->attack};
                if (words[0] == "all" ? !Autopilot::NearestEnemy() : Mine(&PlayerStat::kills) > hunt->killsBefore) {
                    me->Attack(hunt->ownAttack);
                    hunt.reset();
                    return done;
                }
                if (const std::string objection = AimAtEnemy(words); objection != done) return objection;
                if (Now::time >= hunt->nextShot) {
                    hunt->nextShot = Now::time + betweenShots;
                    if (me->Target()->IsMine()) {
                        me->data->attack = me->Target()->MaxArmor() * overkill;  // Attack() would limit it
                        Weapon& gun = me->GetWeapon(me->DefaultShellType());
                        gun.InstantReload();
                        gun.UpdateReloadingProgress();
                    }
                    me->PrimaryFire();
                }
                return "the enemy still stands";
            }};
}

std::string GetDestroyed(Words) {
    const auto me = BattleController::MyVehicle(), enemy = Autopilot::NearestEnemy();
    if (!IsInPlay() || !enemy) return IsInPlay() ? noEnemy : notInPlay;
    Dispatcher::Send(
        EventId::TankTakesDamage,
        TakenHit{
            .victimId = me->data->playerId, .damage = me->MaxArmor(), .attackerId = enemy->data->playerId, .point = me->object.Position()});
    return me->Armor() == 0 ? done : "the player's vehicle still stands";
}

// Puts the vehicle this many metres south of a bonus of this kind that can be taken. With 0 it takes the bonus. Taken bonuses are on
// another layer.
std::string VisitBonus(Words words) {
    const auto kind = FromString<BonusType>(words[0]);
    if (!kind && words[0] != "any") return "expected a kind of bonus, or any";
    if (!IsInPlay()) return notInPlay;
    const auto& bonuses = BonusDispatcher::BonusItems();
    const auto bonus = std::ranges::find_if(
        bonuses, [&](const auto& one) { return one && (!kind || one->bonusType == *kind) && one->object.layer == Layers::Named("Bonus"); });
    if (bonus == bonuses.end()) return "no such bonus lies on the map";
    const Vec3 place = (*bonus)->object.Position() - Vec3{0, 0, float(std::atof(words[1].c_str()))};
    BattleController::MyVehicle()->object.World({place, {}});
    return done;
}

// For a screenshot in the same frame. After that the camera moves on its own again.
std::string LookAtEnemy(Words words) {
    const auto enemy = Autopilot::NearestEnemy();
    if (!enemy || !Camera::Main()) return noEnemy;
    const Pose body = enemy->object.World();
    const Vec3 eye = words[0] == "above" ? body.position + Vec3{0, 70, -15} : body.Point({0, 6, -13});
    Camera::Main()->object.World({eye, Quat::Look(body.position + Vec3::Up * 2 - eye)});
    return done;
}

// A verb that plays for the player. It works only with a game server on this computer. Otherwise anybody who got the game from a host
// could cheat with a text file.
InputScript::Verb OnlyHere(InputScript::Verb verb) {
    return {verb.arguments, [objection = std::move(verb.objection)](Words words) -> std::string {
                return Http::Manager::CurrentServer().starts_with("http://127.0.0.1:") ? objection(words)
                                                                                       : "the game server isn't on this computer";
            }};
}

template <class T, class Begin>
std::string AddToBattle(const Begin& begin) {
    if (!BattleController::Instance) return "there is no battle";
    begin(*BattleController::Instance->object.Add<T>());
    return done;
}
}

// Each verb has its number of arguments; "get destroyed" is `get` with one.
InputScript::Verbs BattleScriptVerbs() {
    static const auto& watch = BattleWatch::Instance;
    return {
        {"battle", {2, EnterBattle}},
        {"expect alive", {0, [](Words) { return IsInPlay() ? done : notInPlay; }}},
        {"expect master", {0, [](Words) { return Realtime().IsMaster() ? done : "another player is the master"; }}},
        {"expect moved", HasMoved()},
        {"expect lesson", {1, TutorSays}},
        {"expect bots", AtLeast([] { return Vehicles(true); })},
        {"expect players", AtLeast([] { return Vehicles(false); })},
        {"expect kills", AtLeast([] { return Mine(&PlayerStat::kills); })},
        {"expect deaths", AtLeast([] { return Mine(&PlayerStat::deaths); })},
        {"aim", OnlyHere({1, AimAtEnemy})},
        {"destroy", OnlyHere(DestroyEnemy())},
        {"get", OnlyHere({1, GetDestroyed})},
        {"visit", OnlyHere({2, VisitBonus})},
        {"look", {1, LookAtEnemy}},
        {"autopilot", OnlyHere({0, [](Words) { return AddToBattle<Autopilot>([](Autopilot&) {}); }})},
        {"blunder", OnlyHere({0, [](Words) { return AddToBattle<Autopilot>([](Autopilot& pilot) { pilot.isClumsy = true; }); }})},
        {"watch", {1, [](Words words) { return AddToBattle<BattleWatch>([&](BattleWatch& made) { made.Begin(words[0]); }); }}},
        {"measure", {1, [](Words words) { return AddToBattle<ViewWatch>([&](ViewWatch& made) { made.Begin(words[0]); }); }}},
        {"expect watched", AtLeast([] { return watch ? watch->Seconds() : 0; })},
        {"expect hits", AtLeast([] { return watch ? watch->HitsOfBots() : 0; })},
        {"judge", {0, [](Words) { return watch ? (watch->Judge(), done) : unwatched; }}},
    };
}
