#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/SphereCollider.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/events/Refusals.h"
#include "game/hud/panels/IEPanel.h"
#include "game/link/profile/GameDataModes.h"
#include "game/peers/Shots.h"
#include "game/vehicles/consumables/ATGWMissile.h"
#include "game/vehicles/consumables/ActiveEffects.h"
#include "game/vehicles/consumables/BattleConsumable.h"
#include "game/vehicles/consumables/BattleItem.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/Grenade.h"
#include "game/vehicles/consumables/ShieldEffectHVR.h"
#include "game/vehicles/shells/IRCM.h"
#include "game/vehicles/shells/SACLOSMissile.h"
#include "game/vehicles/shells/ShellHitDispatcher.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "game/world/crash/CrashableObjectBase.h"
#include "tests/game/vehicles/Battlefield.h"

namespace {
using ShellType = GunShellInfo::ShellType;
constexpr bool superWeapon = true;
constexpr auto itemSpawn = uint8_t(BattleController::BattleEvent::BattleItemSpawn);

// Gives the player's tank two of a consumable that does 100 damage with this template.
Shared<BattleConsumable> Bring(const std::string& templateName, bool isSuperWeapon = false) {
    const auto info = Shared<ConsumableInfo>::Make();
    info->id = int(GameData::consumableInfos.size()) + 1;
    info->templateName = templateName;
    info->isSuperWeapon = isSuperWeapon;
    info->reloadTime = 1;
    info->duration = 2;
    info->radius = 7;
    info->activationRadius = isSuperWeapon ? 0.4f : 1.5f;
    info->activationTime = isSuperWeapon ? 0.1f : 1;
    info->powerModifier = VehicleEffect::ModifierType::Fixed;
    info->powerValue = 100;
    GameData::consumableInfos[info->id] = info;
    BattleController::battleInventory[info->id] = 2;
    return Shared<BattleConsumable>::Make(BattleController::MyVehicle(), info);
}

size_t Items() {
    return std::ranges::count_if(NetworkView::All(), [](const auto& view) { return bool(view->object.template Get<BattleItem>()); });
}

struct Armoury : Battlefield {
    Armoury() {
        SceneObject::Create("Hits")->Add<ShellHitDispatcher>();
        me->Respawn({0, 0.1f, -20}, {}, /*restoreLife=*/true);
    }

    Ref<Shell> Fire(const std::string& name, Vec3 from, Vec3 direction, ShellType type, int victimId = -1) {
        return FireBy(me, name, from, direction, type, victimId);
    }
    Ref<Shell> FireBy(const Ref<VehicleController>& shooter, const std::string& name, Vec3 from, Vec3 direction, ShellType type,
                      int victimId = -1) {
        const auto taken = ShellPoolManager::GetShell(name, from, Quat::Look(direction));
        while (taken.Running()) BattleFrame();
        taken.Result()->SetAimPoint(Vec3::Up);
        taken.Result()->Activate(shooter, /*damage=*/100, shooter->HitMask(), victimId, type);
        return taken.Result();
    }
    static int Lost(const Ref<VehicleController>& tank) { return tank->MaxArmor() - tank->Armor(); }

    const Ref<VehicleController> me = BattleController::MyVehicle();
};
}

TEST_F(Armoury, AQuickGunFiresAsOftenAsItsRateSays) {
    for (const float rate : {360.f, 420.f, 470.f, 500.f, 850.f}) {
        me->ROF(rate);
        Weapon gun(me, ShellType::Usual);
        int shots = 0;
        for (const double end = Now::time + 6; Now::time < end; BattleFrame()) {
            gun.UpdateReloadingProgress();
            if (!gun.IsReady()) continue;
            gun.RegisterShot();
            ++shots;
        }
        EXPECT_NEAR(shots, rate / 10, 1);  // the rate is for a minute, ten times as long
    }
}

TEST_F(Armoury, HitsOfABurstTravelAsOneMessage) {
    const auto enemy = Tank(2, {0, 0.1f, 20});
    std::vector<TakenHit> messages;
    Dispatcher::Subscribe(EventId::ShellHit, &*me, [&](const TakenHit& hit) { messages.push_back(hit); });

    const auto first = Fire("Shell_1", {0, 1, 0}, Vec3::Forward, ShellType::Usual);
    Fire("Shell_1", {0.5f, 1, 0}, Vec3::Forward, ShellType::Usual);
    const auto astray = Fire("Shell_1", {0, 1, 0}, Vec3::Up, ShellType::Usual);
    Run(1);
    ASSERT_EQ(messages.size(), 1);
    EXPECT_EQ(messages[0].hits, 2);
    EXPECT_GT(Lost(enemy), 0);
    EXPECT_EQ(messages[0].damage, Lost(enemy));

    EXPECT_FALSE(first->object.Active());
    EXPECT_TRUE(astray->object.Active());
    Run(1);
    EXPECT_FALSE(astray->object.Active()) << "its range is over";
}

// Shots go on through the scenery, so an enemy behind a fence is no safer.
TEST_F(Armoury, EachShotBreaksTheSceneryOnItsWay) {
    const auto enemy = Tank(2, {0, 0.1f, 20});
    for (const std::string shot : {"the tank's gun", "Shell_1", "Shell_SACLOSMissile"}) {
        SCOPED_TRACE(shot);
        const int before = Lost(enemy);
        std::vector<Ref<SceneObject>> things;
        for (const std::string kind : {"WoodenFence", "Crate", "Fir", "Lamp"})
            things.push_back(Templates::Build("test", "Thing at=0,0," + std::to_string(2 * things.size()) + " : " + kind).at(0));
        if (shot == "the tank's gun")
            me->NetView->Call("Shoot", {enemy->data->playerId, Vec3::Up, 10});
        else
            Fire(shot, {0, 1, -10}, Vec3::Forward, shot == "Shell_1" ? ShellType::Usual : ShellType::Missile_SACLOS, enemy->data->playerId);
        Run(1);
        for (const auto& thing : things) {
            EXPECT_TRUE(thing->GetBelow<CrashableObjectBase>(HiddenToo).at(0)->IsCrashed()) << thing->Children().at(0)->name;
            thing->Destroy();
        }
        EXPECT_GT(Lost(enemy), before);
    }

    // A target of the firing range stays up, and shows its hit. The gun doesn't point there, as when a turning turret is shown late.
    const auto target = Templates::Build("test", "Target at=5,0,8 turn=0,30,0 : RangeTarget").at(0);
    me->NetView->Call("Shoot", {/*victimId=*/0, Vec3{5, 1.2f, 8}, 0});
    EXPECT_TRUE(target->GetFirstBelow<CrashableObjectBase>()->IsCrashed());
}

TEST_F(Armoury, AGuidedMissileTurnsToItsTargetButNotToItsNextLife) {
    const auto enemy = Tank(2, {15, 0.1f, 20});
    const int myId = me->data->playerId, enemyId = enemy->data->playerId;
    const auto missile = Fire("Shell_SACLOSMissile", {0, 25, -90}, Vec3::Forward, ShellType::Missile_SACLOS, enemyId);
    EXPECT_EQ(Shell::SelectFirstShellOrDefault<SACLOSMissile>(myId), missile.As<SACLOSMissile>());
    EXPECT_FALSE(Shell::SelectFirstShellOrDefault<IRCM>(myId));
    Run(4);
    EXPECT_GT(Lost(enemy), 0);
    EXPECT_FALSE(Shell::SelectFirstShellOrDefault<SACLOSMissile>(myId));

    // The pool gives the same object again.
    EXPECT_EQ(Fire("Shell_SACLOSMissile", {0, 25, -90}, Vec3::Forward, ShellType::Missile_SACLOS, enemyId), missile);
    enemy->Explode();
    Run(0.1);
    enemy->MakeRespawn({15, 0.1f, 20}, {}, /*restoreLife=*/true);
    Run(4);
    EXPECT_EQ(Lost(enemy), 0);
}

TEST_F(Armoury, WhatOthersFireInAPauseIsGoneAfterIt) {
    const auto enemy = Tank(2, {0, 0.1f, 20});
    enemy->data->playerId = 2;  // another player's, not a bot that this device runs
    const auto mine = Fire("Shell_1", {0, 1, 0}, Vec3::Up, ShellType::Usual);
    Frame::Paused(true);
    const auto theirs = FireBy(enemy, "Shell_1", {0, 1, 15}, Vec3::Up, ShellType::Usual);
    Frame::Paused(false);
    EXPECT_TRUE(mine->object.Active());
    EXPECT_FALSE(theirs->object.Active());
}

TEST_F(Armoury, AFlareSinksToTheGround) {
    const auto flare = Fire("Shell_IRCM", {10, 8, 0}, Vec3::One, ShellType::IRCM);  // straight down, wherever it is shot to
    Run(2);
    EXPECT_FALSE(flare->object.Active());
    EXPECT_LT(Distance(flare->object.Position(), {10, 0.25f, 0}), 0.3f);
}

TEST_F(Armoury, AMineWaitsUntilItIsArmedAndThenSparesNobody) {
    const auto near = Tank(2, {6, 0.1f, -20}), far = Tank(2, {14, 0.1f, -20});
    const auto mines = Bring("Landmine");
    ASSERT_TRUE(mines->Use());
    EXPECT_FALSE(mines->Use()) << "it reloads";
    Run(0.9);
    EXPECT_EQ(Items(), 1);
    EXPECT_EQ(Lost(me), 0);
    Run(0.4);
    EXPECT_EQ(Items(), 0);
    EXPECT_EQ(std::tuple(Lost(me), Lost(near), Lost(far)), std::tuple(100, 100, 0));

    EXPECT_TRUE(mines->Reloaded());
    EXPECT_FALSE(mines->Reloaded());  // it reports each reloading once
    EXPECT_TRUE(mines->Use());
    Run(1.5);
    EXPECT_FALSE(mines->Use()) << "none is left";
}

TEST_F(Armoury, AConsumableForAFriendWorksOnTheOneStraightAheadAtAnyHeight) {
    GameData::gameModes = {GameData::GameMode::Team};
    GameData::Mode(GameData::GameMode::Team);
    const auto mate = Tank(2, {15, 0.1f, 20});
    const auto gift = Bring("");
    gift->consumableInfo->targetType = ConsumableTargetType::Friend;
    gift->consumableInfo->effects.emplace_back(/*id=*/0, VehicleEffect::ParameterType::RoF, VehicleEffect::ModifierType::Product, 2.f,
                                               /*duration=*/10.f, /*startTime=*/0, BonusType::Consumable, IEIcon::None, gift->id);
    EXPECT_FALSE(gift->Use());
    mate->MakeRespawn({0, 3, 20}, {}, /*restoreLife=*/true);  // above the gun's line
    Run(0.2);
    EXPECT_TRUE(gift->Use());
    Run(0.2);
    EXPECT_EQ(mate->ROF(), 2 * plainRateOfFire);
}

TEST_F(Armoury, AShieldEndsWithItsTimeOrItsTank) {
    const auto shield = Bring("Shield");
    shield->Use();
    Run(1.8);
    EXPECT_EQ(Items(), 1);
    Run(0.4);
    EXPECT_EQ(Items(), 0);

    shield->Use();
    Run(0.2);
    EXPECT_EQ(Items(), 1);
    Realtime().clock = [] { return Now::time + 1000; };  // the player was away, and the room went on
    Run(0.2);
    EXPECT_EQ(Items(), 0);

    shield->Amount(1);
    Run(1);
    shield->Use();
    Run(0.2);
    EXPECT_EQ(Items(), 1);
    Dispatcher::Send(EventId::TankKilled, Kill{me->data->playerId, 77});  // whoever did it
    BattleFrame();
    EXPECT_EQ(Items(), 0);
}

TEST_F(Armoury, EachSuperWeaponHitsWhatIsAimedAtAndGoes) {
    SceneObject::Create("Statistics")->Add<BattleStatisticsManager>();
    EXPECT_FALSE(Bring("Missile", superWeapon)->Use()) << "nothing is aimed at";
    const auto enemy = Tank(3, {0, 0.1f, 22});
    enemy->MaxArmor(100000);
    Run(0.5);

    // Each hit costs 100: there are one missile, three grenades, and many bullets.
    for (const auto [name, least, most] : {std::tuple("Missile", 100, 100), {"GrenadeLauncher", 300, 300}, {"MachineGun", 600, 3000}}) {
        enemy->Armor(enemy->MaxArmor());
        const auto weapon = Bring(name, superWeapon);
        ASSERT_TRUE(weapon->Use()) << name;
        Run(3);
        EXPECT_GE(Lost(enemy), least) << name;
        EXPECT_LE(Lost(enemy), most) << name;
        EXPECT_EQ(Items(), 0) << name;
        EXPECT_EQ(weapon->Amount(), 2) << name << ": super weapons aren't used up";
    }
    EXPECT_EQ(Lost(me), 0);
    EXPECT_EQ(BattleStatisticsManager::BattleStats()[BattleCounter::Shoots_MachineGun], 16)
        << "one in 0.12 s, which is no whole number of frames";

    // Grenades in the air are harmless once their thrower is destroyed.
    enemy->Armor(enemy->MaxArmor());
    Bring("GrenadeLauncher", superWeapon)->Use();
    Run(0.5);
    Dispatcher::Send(EventId::TankKilled, Kill{me->data->playerId, 77});
    Run(2);
    EXPECT_EQ(Lost(enemy), 0);
}

// In a deathmatch, this device has all other players on the same layer.
TEST_F(Armoury, WhatAnotherPlayerFiresAtAThirdDoesNotFlyThroughThem) {
    const auto join = [](int number, Vec3 at) {
        const_cast<Room*>(Realtime().CurrentRoom())->players[number].number = number;
        const auto tank = Make<TankControllerDV>(3, at, 0, ViewIds::OfPlayer(number, 1));
        tank->ReadState({at, Quat{}, Vec3{}, /*available=*/true, 0.f}, Realtime().Time());
        BattleFrame();
        return tank;
    };
    const auto attacker = join(5, {10, 0.1f, -20}), victim = join(6, {10, 0.1f, 20});
    ASSERT_EQ(attacker->OwnLayer(), victim->OwnLayer());
    int id = 2;
    for (const std::string name : {"Missile", "GrenadeLauncher"}) {
        const NetValue::Array data{attacker->data->playerId, Bring(name, superWeapon)->id, victim->data->playerId, Vec3::Up};
        BattleController::Instance->BattleItemSpawn(name, attacker->object.Position(), {}, ViewIds::OfPlayer(5, id++), data);
        float farthest = -INFINITY;
        Run(4, [&] {
            for (const auto& flying : Scenes::FindAll<MeshRenderer>())
                if (flying->object.GetAbove<Grenade>() || flying->object.GetAbove<ATGWMissile>())
                    farthest = std::max(farthest, flying->object.Position().z);
        });
        EXPECT_GT(farthest, 15) << name;
        EXPECT_LT(farthest, 23) << name;
    }

    // If it has hit on its owner's device first, it gets there at once.
    const ViewId last = ViewIds::OfPlayer(5, id);
    const NetValue::Array data{attacker->data->playerId, Bring("Missile", superWeapon)->id, victim->data->playerId, Vec3::Up};
    BattleController::Instance->BattleItemSpawn("Missile", attacker->object.Position(), {}, last, data);
    Run(0.3);
    const Vec3 before = NetworkView::Find(last)->object.Position();
    Dispatcher::Send(EventId::TankDamageApplied,
                     AppliedDamage{victim->data->playerId, 100, attacker->data->playerId, ATGWMissile::SHELL_TYPE});
    Run(0.15);
    EXPECT_LT(before.z, 0);
    EXPECT_LT(Distance(NetworkView::Find(last)->object.Position(), victim->object.Position()), 3);
}

// Friends go into battle at the same moment.
TEST_F(Armoury, AnothersTankThatIsMadeAsTheOwnOneAppearsHasItsLayer) {
    struct OwnTank : Component {
        Ref<VehicleController> tank;
        void EachFrame() override {
            if (BattleController::MyVehicle()) return;
            BattleController::SetMainVehicle(tank);
            Dispatcher::Send(EventId::MainTankAppeared);
        }
    };
    Dispatcher::Send(EventId::BeforeReconnecting);  // now the player has none
    SceneObject::Create("Own")->Add<OwnTank>()->tank = me;
    const_cast<Room*>(Realtime().CurrentRoom())->players[5].number = 5;
    const auto other = Make<TankControllerDV>(3, {10, 0.1f, 20}, 0, ViewIds::OfPlayer(5, 1));
    EXPECT_EQ(other->OwnLayer(), Layers::Named("Enemy"));
    EXPECT_NE(other->HitMask(), 0);
}

TEST_F(Armoury, RentedGunsHitAnEnemyThatDrivesAcross) {
    const auto enemy = Tank(3, {0, 0.1f, 25});
    enemy->MaxArmor(100000);
    enemy->Enabled(false);  // `drive` moves it
    enemy->rb->kinematic = true;
    for (const auto& [name, least] : {std::pair("GrenadeLauncher", 300), {"MachineGun", 600}}) {
        Vec3 place{-15, 0.1f, 25};
        const auto drive = [&] {
            enemy->object.Position(place += Vec3::Right * (10 * Now::frameTime));
            enemy->rb->Velocity(Vec3::Right * 10);
            me->Turret()->pose.rotation = Quat::Look(place - me->object.Position());
        };
        enemy->Armor(enemy->MaxArmor());
        Run(0.5, drive);
        EXPECT_TRUE(Bring(name, superWeapon)->Use());
        Run(2.5, drive);
        EXPECT_GE(Lost(enemy), least) << name;
    }
}

TEST_F(Armoury, AForgedItemIsDroppedWithOneLine) {
    const int mine = Bring("Landmine")->id, missile = Bring("Missile", superWeapon)->id, sender = me->data->playerId;
    using Array = NetValue::Array;
    const NetValue::Table honest = {{"prefabName", "Landmine"},
                                    {"position", Vec3{20, 0, 0}},
                                    {"rotation", Quat{}},
                                    {"photonId", Realtime().AllocateViewId()},
                                    {"data", Array{sender, mine}}};
    const NetValue::Table forgeries[] = {
        {{"data", Array{5, mine}}},      // another player's
        {{"data", Array{sender, 999}}},  // of no consumable
        {{"data", Array{sender}}},
        {{"prefabName", "01_DV_battle"}},         // no item
        {{"photonId", ViewIds::OfPlayer(5, 1)}},  // another player's
        {{"photonId", 1}},                        // the scene's
        {{"position", Vec3{NAN, 0, 0}}},
        {{"rotation", Quat{0, 0, 0, 0}}},
        {{"rotation", 3}},
        {{"prefabName", "Missile"}, {"data", Array{sender, missile}}},                         // without its target
        {{"prefabName", "Missile"}, {"data", Array{sender, missile, 900, Vec3{0, 1e9f, 0}}}},  // at bot 900, but aimed far beside it
    };
    for (const NetValue::Table& forged : forgeries) {
        NetValue::Table content = forged;
        content.insert(honest.begin(), honest.end());  // all that isn't forged
        const Log::Record told;
        Refusals::Forget();  // otherwise the log names the same player only once a minute
        Realtime().DeliverEvent(itemSpawn, content, Realtime().LocalPlayerNumber());
        Run(0.1);
        EXPECT_EQ(told.Lines().size(), 1) << NetValue(content).ToString();
        EXPECT_EQ(Items(), 0);
    }

    Refusals::Forget();
    NetValue::Table fromAfar = honest;
    fromAfar["position"] = Vec3{-190, 0, -190};
    Realtime().DeliverEvent(itemSpawn, fromAfar, Realtime().LocalPlayerNumber());
    Run(6);  // the player might still come near it
    EXPECT_TRUE(log.Has(Log::Level::Warning, "An item of player 1 was refused: he is nowhere near it"));
    EXPECT_EQ(Items(), 0);

    Realtime().DeliverEvent(itemSpawn, honest, Realtime().LocalPlayerNumber());
    Run(0.1);
    EXPECT_EQ(Items(), 1);
}

TEST_F(Armoury, AShieldAppearsWithItsTankAndAMineAtOnce) {
    const auto wearer = Make<DrivenTank>(1, {0, 0.1f, 20}, /*course=*/0, Realtime().AllocateSceneViewId());
    const auto spawn = [&](const char* name, Vec3 place, double ago = 0) {
        const NetValue::Array data{wearer->data->playerId, Bring(name)->id};
        BattleController::Instance->BattleItemSpawn(name, place, {}, Realtime().AllocateViewId(), data, Realtime().Time() - ago);
        Run(0.5);
    };
    // Its owner has respawned it, and this device doesn't show that yet.
    wearer->IsAvailable(false);
    spawn("Shield", {0, 0.1f, 20});
    wearer->IsAvailable(true);
    Run(0.5);
    EXPECT_EQ(Items(), 1);

    // Players who join hear of items before they have a vehicle. The shield was raised far from where its wearer is by now.
    Run(3);
    ASSERT_EQ(Items(), 0);
    me->object.Destroy();
    BattleFrame();
    wearer->IsAvailable(false);
    spawn("Landmine", {190, 0, 190});
    EXPECT_EQ(Items(), 1);
    spawn("Shield", {190, 0, 190}, /*ago=*/0.3);
    wearer->IsAvailable(true);
    Run(0.5);
    EXPECT_EQ(Items(), 2);
    Run(0.9);
    EXPECT_EQ(Items(), 1) << "its time is over for everybody at once";
}

TEST(Hits, ThatCannotBeTrueAreRefused) {
    EXPECT_TRUE(Peers::Shots::IsPossible({2, 0, 3, ShellType::MachineGun, 4, Vec3::One}));
    // The types of shells are 0 to 7.
    const TakenHit impossible[] = {{.victimId = 0},
                                   {.victimId = 2, .damage = -1},
                                   {.victimId = 2, .damage = INT_MAX},
                                   {.victimId = 2, .shellType = ShellType(8)},
                                   {.victimId = 2, .shellType = ShellType(-1)},
                                   {.victimId = 2, .hits = 0},
                                   {.victimId = 2, .hits = INT_MAX},
                                   {.victimId = 2, .point = {NAN, 0, 0}}};
    for (const TakenHit& hit : impossible) EXPECT_FALSE(Peers::Shots::IsPossible(hit)) << &hit - impossible;
}

// A bot brings its effects to a new master, whose own count may be lower.
TEST_F(Armoury, ANewerEffectOnAValueReplacesTheWholeCellOfTheOlder) {
    using enum VehicleEffect::ParameterType;
    const auto doubled = [](int id, VehicleEffect::ParameterType type, BonusType source, int consumable) {
        return VehicleEffect(id, type, VehicleEffect::ModifierType::Product, 2, /*duration=*/10, Realtime().Time(), source,
                             IEIcon::Bonus_ROF, consumable);
    };
    const float plainSpeed = me->MaxSpeedPure();
    // FixateEffect takes an effect as another device has numbered it; ApplyEffect gives it a new number. The first two are of the same
    // consumable, so they share a cell and go together.
    me->FixateEffect(doubled(40, RoF, BonusType::Consumable, 3));
    me->FixateEffect(doubled(41, Speed, BonusType::Consumable, 3));
    const auto panel = Templates::Build("row", "Row : IEPanel ieCellTemplate=@Battle/EffectCell cellsWrapper=.").at(0)->Get<IEPanel>();
    me->ApplyEffect(doubled(1, RoF, BonusType::Reload, 0));
    EXPECT_EQ(me->ROF(), 2 * plainRateOfFire);
    EXPECT_EQ(me->MaxSpeedPure(), plainSpeed);
    ASSERT_EQ(me->effects->All().size(), 1);
    EXPECT_GT(me->effects->All().begin()->first, 41);

    // A bonus may replace another one in the same frame, in the same cell.
    const int cell = me->effects->All().begin()->second.UI_Id();
    panel->EachFrameLate();
    me->effects->CancelAllEffectsForUI_ID(cell);
    me->ApplyEffect({0, RoF, VehicleEffect::ModifierType::Product, 3, 10, Realtime().Time(), BonusType::Reload, IEIcon::Boost, 0});
    panel->EachFrameLate();
    ASSERT_TRUE(panel->GetCell(cell));
    EXPECT_EQ(panel->GetCell(cell)->IconName(), "Boost");

    // When the connection is lost, the effect goes, and so does its cell.
    Dispatcher::Send(EventId::BeforeReconnecting);
    panel->EachFrameLate();
    EXPECT_FALSE(panel->GetCell(cell));
}

TEST_F(Battlefield, AWarplanesShieldCoversItsFinestPartsAndEndsInTime) {
    const auto plane = Templates::Build("plane",
                                        "Plane\n"
                                        "    Hull_LOD0 : MeshRenderer mesh=crate\n"
                                        "    Hull_LOD10 : MeshRenderer mesh=crate\n"
                                        "    LeftPropeller : MeshRenderer mesh=crate\n"
                                        "    Shield : ShieldEffectHVR startEffectTemplate=@Dust endEffectTemplate=@HitGround")
                           .at(0);
    const auto shield = plane->GetFirstBelow<ShieldEffectHVR>();
    shield->SetEndEffectDelay(1);  // the shield lasts for a second, and the end effect finishes with it
    shield->Play();
    const auto effects = plane->Child("Hull_LOD0")->Children();
    ASSERT_EQ(effects.size(), 2);
    EXPECT_TRUE(plane->Child("Hull_LOD10")->Children().empty() && plane->Child("LeftPropeller")->Children().empty());
    Run(0.7);
    EXPECT_TRUE(effects[0]->Active() && !effects[1]->Active());
    Run(0.2);
    EXPECT_TRUE(!effects[0]->Active() && effects[1]->Active());
    shield->object.Active(false);
    EXPECT_FALSE(effects[1]->Active());
}

TEST_F(Battlefield, AFastBodyStopsAtTheGround) {
    const auto stone = SceneObject::Create("Stone");
    stone->pose.position = {5, 50, 5};
    stone->Add<SphereCollider>()->radius = 0.3f;
    const auto body = stone->Add<RigidBody>();
    body->fastestFall = 300;
    body->sweptRadius = 0.25f;
    body->Velocity({0, -200, 0});
    Run(0.5);
    EXPECT_NEAR(stone->Position().y, 0.3f, 0.2f);
}
