#pragma once

#include "engine/data/Templates.h"
#include "engine/device/Device.h"
#include "engine/input/InputMap.h"
#include "engine/physics/RigidBody.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/PlayerStat.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/gui/controls/Input.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/vehicles/base/VehicleController.h"
#include "harness/StartedGame.h"
#include "tests/engine/sprites/InterfaceFixture.h"

// As much of a vehicle as the screen and the camera need.
template <class Kind>
class ShownVehicle : public Kind {
public:
    // Their setters, which the getters below would hide.
    using Kind::ShotPoint;
    using Kind::Turret;
    Ref<SceneObject> turret, gun;
    float speed = 0;

    Ref<SceneObject> Body() override { return &this->object; }
    Ref<SceneObject> Turret() override { return turret; }
    Ref<SceneObject> ShotPoint() override { return gun; }
    Ref<SceneObject> CannonEnd() override { return gun; }
    float SpeedRatioLegacy() const override { return 1; }
    float OdometerRatioLegacy() const override { return 1; }
    void MovePlayer() override {}
    bool PrimaryFire() override { return false; }
    float MaxShootAngle() const override { return 0; }
    float CurrentSpeed() const override { return speed; }
    float WeaponReloadingProgress() const override { return 1; }
    void EachFrame() override {}
    void EachPhysicsStep() override {}
    void WhenWoken() override {}
    void WhenDestroyed() override {}

    void Build(int playerId) {
        const auto part = [](const char* name, Vec3 at, Ref<SceneObject> parent) {
            auto made = SceneObject::Create(name, parent);
            made->pose.position = at;
            return made;
        };
        this->data = Shared<TankData>::Make();
        this->data->playerId = playerId;
        this->data->maxArmor = this->data->armor = 500;
        this->data->speed = 100;
        this->explosionTemplate = Templates::Load("Explosion");
        this->rb = this->object.template Add<RigidBody>();
        turret = part("Turret", {0, 1.5f, 0}, &this->object);
        gun = part("Gun", {0, 0.3f, 0}, turret);
        this->forCam = part("ForCamera", {0, 4, -10}, turret);
        this->cameraEndPoint = part("CameraEndPoint", {0, 2, -5}, turret);
        // BattleSettings multiplies this by 10, ForCamera's distance from the turret, and by the slider's value, to get the way from
        // ForCamera to the end point. So at its default, 1, the slider leaves ForCamera here.
        this->CameraTranslationAxis = (this->cameraEndPoint->pose.position - this->forCam->pose.position) / 10;
        this->lookPoint = part("LookPoint", {0, 3, 0}, &this->object);
    }
};

// The battle screen as the content has it, with a vehicle that does nothing. One pixel is one unit.
template <class Dummy>
struct BattleScreenFixture : StartedGame, InterfaceTest {
    static constexpr int me = 1;

    // `scene` is text like a template's: a camera and the screen.
    explicit BattleScreenFixture(const std::string& scene) {
        Device::TouchControls(true);
        ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
        SceneObject::Create("Game")->Add<Disconnect::BattleConnectManager>();
        Templates::Build("battle", "Battle : NetworkView + BattleController + EffectPoolDispatcher\n" + scene);
    }

    static void Appear(const Ref<Dummy>& own) {
        Step();
        BattleController::SetMainVehicle(own);
        Dispatcher::Send(EventId::MainTankAppeared);
        Step();
    }

    static Ref<Dummy> MakeVehicle(int playerId) {
        auto vehicle = SceneObject::Create("Vehicle")->Add<Dummy>();
        vehicle->Build(playerId);
        BattleController::allVehicles[playerId] = vehicle;
        vehicle->statistics = BattleController::gameStat[playerId] =
            Shared<PlayerStat>::Make(playerId, /*teamId=*/0, /*playerLevel=*/1, "Player " + std::to_string(playerId), /*countryCode=*/"",
                                     /*vip=*/false, /*profileId=*/playerId, /*clanName=*/"");
        return vehicle;
    }

    // Steps frames as the host program does, at least one.
    static void Step(double seconds = 0) {
        do {
            RawInput::NextFrame();
            Widgets::TakeInput();
            InputMap::Update();
            StepFrame();
            seconds -= 1.0 / 60;
        } while (seconds > 0);
    }
    static void Finger(RawEvent::Kind kind, Vec2 at, int finger = 0) {
        RawInput::Take({kind, finger, at, {}});
        Step();
    }
    static void Down(Vec2 at, int finger = 0) { Finger(RawEvent::Kind::FingerDown, at, finger); }
    static void Move(Vec2 at, int finger = 0) { Finger(RawEvent::Kind::FingerMove, at, finger); }
    static void Up(Vec2 at, int finger = 0) { Finger(RawEvent::Kind::FingerUp, at, finger); }
    static void Press(Key key) {
        RawInput::Take({RawEvent::Kind::KeyDown, int(key), {}, {}});
        RawInput::Take({RawEvent::Kind::KeyUp, int(key), {}, {}});
        Step(0.1);
    }
    static void Hit(int victim, int damage, int attacker) {
        Dispatcher::Send(EventId::TankDamageApplied, AppliedDamage{victim, damage, attacker});
        Step();
    }
    static Vec2 Place(const std::string& widget) { return *Widgets::FindItem(widget); }
    static float Axis(const char* action) {
        InputMap::Update();
        return Bravik::Input::GetAxis(action);
    }
};
