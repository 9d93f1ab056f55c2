#include <gtest/gtest.h>

#include "engine/models/Ground.h"
#include "engine/physics/BoxCollider.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "harness/Driver.h"
#include "harness/Guest.h"

namespace {
struct Fleet : testing::TestWithParam<int> {};

struct DamageCounter : Component {
    void WhenWoken() override { Dispatcher::Subscribe(EventId::TankTakesDamage, this, &DamageCounter::Count); }
    void Count(const TakenHit& hit) { taken[hit.victimId] += hit.damage; }
    std::map<int, int> taken;  // by the player's number
};
}
INSTANTIATE_TEST_SUITE_P(Vehicles, Fleet, testing::ValuesIn(Vehicles()), testing::PrintToStringParamName());

TEST_P(Fleet, EachVehicleDrivesIsHitAndDestroysItsLike) {
    // 1. A plain high above the map, on which nothing is in the way.
    const Driver driver(Maps().front(), GetParam());
    const auto& vehicle = driver.vehicle;
    constexpr Vec3 plain{0, 500, 0}, start = plain + Vec3{0, 0.3f, -20};
    const auto ground = SceneObject::Create("Plain");
    ground->layer = Layers::Named("Terrain");
    ground->pose.position = plain - Vec3::Up;
    ground->Add<BoxCollider>()->size = {400, 2, 400};

    // 2. It drives straight on, and stops.
    vehicle->MakeRespawn(start, {}, /*restoreLife=*/true);
    driver.Hold({}, 1);
    driver.Hold({Key::W}, 3);
    EXPECT_GT(vehicle->object.Position().z - start.z, 12);  // metres
    EXPECT_NEAR(vehicle->object.Position().x, 0, 0.5);
    driver.Hold({}, 4);
    EXPECT_LT(vehicle->rb->Velocity().Length(), 0.1);

    // 3. A hit costs it armour.
    const Guest enemy(/*player=*/1, plain + Vec3{0, 0, 15});
    const int armour = vehicle->Armor();
    Dispatcher::Send(EventId::TankTakesDamage, TakenHit{vehicle->data->playerId, 30, enemy.vehicle->data->playerId,
                                                        vehicle->DefaultShellType(), /*hits=*/1, /*point=*/{}});
    EXPECT_EQ(vehicle->Armor(), armour - 30);

    // 4. The enemy's name stands above its vehicle, and a shot from behind hits its weak spot.
    driver.Hold({}, 1);
    EXPECT_GT(enemy.vehicle->IndicatorPointPosition().y, enemy.vehicle->GetEntireAimBounds().max.y);
    const Vec3 spot = enemy.vehicle->CritZones()->Get<Collider>()->Bounds().Centre();
    const auto hit = Physics::Ray(spot - Vec3::Forward * 5, Vec3::Forward, 5, vehicle->HitMask(), Physics::Triggers::Ignored);
    EXPECT_TRUE(hit && hit.collider->object.tag == "CritZone") << "but " << (hit ? hit.Object()->Path() : "nothing");

    // 5. The gun aims at an enemy beside it, however low that one's hull is below its turret, and even in front of a wall. Cars
    // fire at once.
    const auto wall = SceneObject::Create("Wall");
    wall->layer = Layers::Named("Default");
    wall->pose.position = plain + Vec3{12, 0, 15};
    wall->Add<BoxCollider>()->size = {1, 40, 40};
    const auto damage = SceneObject::Create("Damage")->Add<DamageCounter>();
    int& dealt = damage->taken[enemy.vehicle->data->playerId];
    vehicle->MakeRespawn(plain + Vec3{-20, 0.3f, 15}, Quat::Euler(0, 90, 0), /*restoreLife=*/true);
    driver.Hold({}, 0.1);
    EXPECT_EQ(vehicle->Target(), enemy.vehicle);

    // 6. Its own shots can destroy a vehicle like itself.
    vehicle->MakeRespawn(start, {}, /*restoreLife=*/true);
    for (int seconds = 0; seconds < 60 && dealt < vehicle->MaxArmor(); ++seconds) driver.Hold({Key::Space}, 1);
    EXPECT_GE(dealt, vehicle->MaxArmor());
}

// All players pay the same price for a missile, whether their gun fires one strong shot or ten weak ones. So it must be worth it to all.
TEST(RentedWeapons, CostASimilarOpponentAGoodPartOfTheirArmourAndNeverAllAtOnce) {
    if (GameData::IsGame(Game::Zentrik)) GTEST_SKIP() << "cars fire rockets for nothing";
    const Json vehicles = Catalogue("vehicles");
    for (const Json& weapon : Catalogue("consumables")) {
        const Json item = weapon.value("item", Json::object());
        if (const auto kind = item.value("template", ""); kind != "Missile" && kind != "Landmine") continue;
        const char* const strength = item.at("parameter") == "RocketDamage" ? "rocketDamage" : "damage";
        for (const Json& owner : vehicles)
            for (const Json& victim : vehicles) {
                if (owner.at("group") != victim.at("group")) continue;
                const double share = item.at("value").get<double>() * owner.at(strength).get<double>() / victim.at("armor").get<double>();
                EXPECT_TRUE(share > 0.2 && share < 1)
                    << owner.at("name") << "'s " << weapon.at("name") << " takes " << share << " of " << victim.at("name");
            }
    }
}
