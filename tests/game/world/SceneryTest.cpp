#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/drawing/scene/Light.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/math/Maths.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/spare/CrashObject.h"
#include "game/spare/MaterialsContainer.h"
#include "game/vehicles/looks/MaterialPool.h"
#include "game/vehicles/looks/StickerKit.h"
#include "game/world/crash/CrashTriggerBase.h"
#include "game/world/crash/CrashableObjectBase.h"
#include "game/world/effects/EffectPoolDispatcher.h"
#include "game/world/map/GateControl.h"
#include "game/world/map/GizmoWrapper.h"
#include "game/world/quality/MaterialSwitcher.h"
#include "game/world/quality/QualityManager.h"

#include "harness/BattleFrames.h"

namespace {
struct Scenery : testing::Test {
    Scenery() {
        Resources::Open(PACKED_CONTENT "/resources");
        // The ground's box is 2 m high around y = -1, so its top is at height 0, which the checks
        // of heights below rely on.
        Build("Effects : EffectPoolDispatcher\nGround at=0,-1,0 layer=Terrain : BoxCollider size=200,2,200");
    }
    ~Scenery() override { Frame::DestroyEverything(); }
    // Members are made before the constructor's body runs and go after the destructor's, so this
    // is there from the first object built to the last destroyed.
    Log::Record log;

    static Ref<SceneObject> Build(const std::string& text) {
        const Scenes::WakingTogether together;
        // Gives the first object of the text, and at() throws if there is none. Others at the top
        // level, like the ground above, are made but not returned.
        return Templates::Build("test", text).at(0);
    }
    // Its box is 1 m high around the given point, so at y = 1 it reaches from 0.5 to 1.5 and stays
    // clear of the ground. Being kinematic, it does not fall and stays where it is put.
    static Ref<SceneObject> Vehicle(Vec3 at) {
        const auto vehicle = Build("Vehicle at=90,1,90 layer=Player : RigidBody kinematic=yes + BoxCollider size=2,1,2");
        vehicle->Position(at);  // it was made far from everything
        return vehicle;
    }
    static void Run(double seconds) {
        // This goes by game time, so it would not end while the time scale is 0.
        for (const double end = Now::time + seconds; Now::time < end;) BattleFrame();
    }
};
}

TEST_F(Scenery, BreaksUnderVehiclesOnlyAndCanBeRestored) {
    // What is left of each: the meshes of a wreck or a stump.
    for (const auto& [kind, remains] : {std::pair{"WoodenFence", 1u}, {"Crate", 1u}, {"Barrels", 0u}, {"Fir", 1u}, {"Lamp", 0u}}) {
        SCOPED_TRACE(kind);
        const auto thing = Build(std::string("Thing : ") + kind);
        // Taken before the crash and kept, because Restore is called on this same component
        // afterwards.
        const auto whole = thing->GetFirstBelow<CrashableObjectBase>();
        Run(0.2);
        ASSERT_FALSE(whole->IsCrashed()) << "the ground broke it";

        const auto vehicle = Vehicle({0, 1, 1});
        Run(5.3);  // a felled tree lies for 5 seconds
        EXPECT_FALSE(whole->object.Shown());
        // GetBelow passes over the hidden original, so this counts just what the crash left
        // behind.
        EXPECT_EQ(thing->GetBelow<MeshRenderer>().size(), remains);

        // The vehicle has to go first, since it stands where the thing is about to be whole again.
        vehicle->Destroy();
        whole->Restore();
        // The only mesh is the original's own again, so the remains are gone and nothing is there
        // twice.
        EXPECT_EQ(thing->GetBelow<MeshRenderer>(), std::vector{whole->object.Get<MeshRenderer>()});
        thing->Destroy();
        // Gives the old thing time to go before the next kind is built in the same place.
        Run(0.1);
    }
}

TEST_F(Scenery, ATreeFallsAwayFromTheVehicleAndLiesOnTheGround) {
    const auto trunk = Build("Tree : Fir")->Child("Trunk");
    // The vehicle's box ends at x = -0.5, on the negative side of the trunk, so the tree has to
    // fall towards positive x.
    Vehicle({-1.5f, 1, 0});
    // Long enough to fall, but short of the 5 seconds after which a felled tree is gone.
    Run(4);
    // The x of the trunk's up direction is the sine of its tilt, so 0.5 means more than 30 degrees
    // from upright.
    EXPECT_GT(trunk->Rotation().Up().x, 0.5f);
    EXPECT_NEAR(trunk->Position().y, 0, 1);
}

TEST_F(Scenery, AShotBreaksOnlyWhatStandsBesideItsHit) {
    const auto things = Build("Things\n    House : Cottage\n    Target at=20,0,0 : RangeTarget");
    // A cottage has no trigger beside it, so a shot at it has nothing to call.
    EXPECT_FALSE(CrashTriggerBase::Beside(things->Child("House")));
    const auto board = things->Child("Target/Board");
    const auto trigger = CrashTriggerBase::Beside(board);
    // The empty reference goes to the front, so the call meets it before the board and must carry
    // on after the warning.
    trigger->crashableObjects.emplace(trigger->crashableObjects.begin());  // one that is gone
    trigger->CallCrash({});
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Missed reference!"));
    EXPECT_EQ(board->Get<MeshRenderer>()->sharedMaterials.at(0)->name, "scorched");
}

TEST_F(Scenery, AGateIgnoresCallsWhileItMoves) {
    const auto gate = Build("Gate turn=0,90,0 : GateControl leftDoor=Door direction=1,0,0\n    Door")->Get<GateControl>();
    Run(0.2);
    const auto vehicle = Vehicle({0, 1, 0});
    // After 0.4 s the doors are still on their way, which is what makes the next request one to be
    // ignored.
    Run(0.4);
    vehicle->Position({50, 1, 0});  // asks the gate to close while it is still opening
    Run(2);
    EXPECT_TRUE(gate->IsOpen());
    // The gate is turned by 90 degrees, so its own x axis points along negative z in the world.
    // Going against it takes the left door to positive z.
    EXPECT_NEAR(gate->leftDoor->Position().z, gate->travelDistance, 0.001f);  // the left door goes against `direction`
    // The ignored request is not made up for later: the gate has stayed open, and it takes a new
    // call to close it.
    gate->Close();
    Run(1.1);
    EXPECT_NEAR(gate->leftDoor->Position().z, 0, 0.001f);
}

TEST_F(Scenery, BollardsRiseWhenTheLastVehicleIsGone) {
    const auto row = Build("Block : Bollards")->Child("Row");
    // Both stand within the trigger at once, at either side of the row. One leaves by moving away
    // and the other by being destroyed, which has to count as leaving, too.
    const auto first = Vehicle({-3, 1, 0}), second = Vehicle({3, 1, 0});
    Run(1);
    first->Position({50, 1, 0});
    Run(1);
    constexpr float height = 1.6f, hidden = 0.85f;  // metres, and the share of it that sinks
    // The row sinks by 1.6 x 0.85 = 1.36 m, so a little of it stays above the ground.
    EXPECT_NEAR(row->Position().y, -height * hidden, 0.01f);
    second->Destroy();
    Run(1);
    EXPECT_NEAR(row->Position().y, 0, 0.001f);
}

TEST_F(Scenery, FollowsTheQualityLevel) {
    const auto level = Build(R"(Level : QualityManager + QualityCutter2 objectsForQualityCheck=[{targetObject=Usual}]
    + QualityCutter settings=[{qualityLevel=4 objectsToDisable=[Fine]} {qualityLevel=2 objectsToEnable=[Fine]}]
    Usual
    Fine
    Pond : Water
)");
    const auto pond = level->Child("Pond");
    // A QualityCutter takes the setting of the current level, or of the nearest level below it that has one. If there is none, it takes the
    // first, whose own level, 4, means nothing. QualityCutter2 shows things up to level 3.
    const struct {
        // Level 4 therefore goes down to the setting for 2 and shows Fine. Levels 1 and 0 find no
        // setting at or below them and take the first, which hides it. In the order 1, 2, 4, 0
        // Fine and the water each have to change in both directions.
        int level;
        bool usual, fine;
        const char* material;
    } cases[] = {{1, true, false, "water"}, {2, true, true, "water-mirror"}, {4, false, true, "water-mirror"}, {0, true, false, "water"}};
    for (const auto& one : cases) {
        QualityManager::SetQualityLevel(one.level);
        pond->Get<MaterialSwitcher>()->Switch(static_cast<GraphicsLevel>(one.level));
        EXPECT_EQ(level->Child("Usual")->Active(), one.usual) << one.level;
        EXPECT_EQ(level->Child("Fine")->Active(), one.fine) << one.level;
        EXPECT_EQ(pond->Get<MeshRenderer>()->sharedMaterials.at(0)->name, one.material);
    }
}

TEST_F(Scenery, TheShadowDistanceComesBackHoweverOftenSettingsAreSubmitted) {
    // Read before the object exists, since building it may already change the value.
    const float usual = QualityLevels::ShadowDistance();
    const auto shadows = Build("Shadows : ShadowDistance qualityName=highQuality shadowDistance=33 restoreOnDestroy=yes");
    Run(0.1);
    // Makes the component apply its distance again. If it noted the value to restore anew each
    // time, it would now remember 33 and bring that back at the end.
    Dispatcher::Send(EventId::SettingsSubmited);
    EXPECT_EQ(QualityLevels::ShadowDistance(), 33);
    shadows->Destroy();
    Run(0.1);
    EXPECT_EQ(QualityLevels::ShadowDistance(), usual);
}

// A material's name, the ending that the quality level asks for, and the name of the material to use instead, or "" if it stays. No level
// asks for "_Umax", but it is an ending, too. A "_min" or "_max" in the middle of a name is removed as well.
TEST(MaterialVariants, GoByTheEndOfTheName) {
    // For example, "rock_Umax" loses its ending and gets "_min". "rock" has no ending and stays.
    // "tank_min_body" stays as well, because its "_min" is not at the end, while
    // "tank_min_body_max" loses both and becomes "tank_body" plus "_min". " (Instance)" does not
    // hide the ending before it, and is dropped from the new name.
    const std::array<std::string, 3> cases[] = {{"rock_Umax", "_min", "rock_min"},   {"rock", "_min", ""},
                                                {"rock_max (Instance)", "_max", ""}, {"hull_min (Instance)", "_max", "hull_max"},
                                                {"tank_min_body", "_max", ""},       {"tank_min_body_max", "_min", "tank_body_min"}};
    for (const auto& [name, suffix, variant] : cases)
        EXPECT_EQ(QualityManager::CheckMaterialNeedsReplacement(name, suffix) ? QualityManager::GetMaterialClearName(name, suffix) : "",
                  variant);
}

TEST_F(Scenery, MaterialsAreSharedByKeyAndCopiedByContainer) {
    Build("Materials : MaterialPool");
    const auto pooled = [](const char* id) {
        // Each call makes a new material, so equal results for one id mean that the pool returned
        // the earlier one and not the one just added.
        const auto material = Shared<Material>::Make(Shader::Load("Lit"), "body");
        MaterialPool::AddUnique(material, id);
        return MaterialPool::GetUnique(material, id);
    };
    const auto first = pooled("vehicleId: 5");
    EXPECT_EQ(first->name, "body (shared) (vehicleId: 5)");
    EXPECT_EQ(pooled("vehicleId: 5"), first);
    EXPECT_NE(pooled("vehicleId: 6"), first);

    const auto yard = Build("Yard : MaterialsContainer\n    A : Container\n    B : Container\n    C tag=IgnoreMaterial : Container");
    const auto copies = yard->Get<MaterialsContainer>()->GetMaterials(Shader::Load("Lit"));
    // B holds the very list that GetMaterials returned, while C is left out because of its tag.
    EXPECT_EQ(yard->Child("B")->Get<MeshRenderer>()->sharedMaterials, copies);
    EXPECT_NE(yard->Child("C")->Get<MeshRenderer>()->sharedMaterials, copies);
}

TEST_F(Scenery, LightningComesAgainAfterAFrameThatMissedIt) {
    const auto light = Build("Storm : Light intensity=1 + ThunderLight interval=1 duration=0.03")->Get<Light>();
    Run(0.98);
    // The clock jumps from about 0.98 s to 1.08 s, past the whole flash, which was due from 1 s to
    // 1.03 s.
    StepFrame(0.1);  // longer than the flash that was due in it
    int flashes = 0;
    for (int frame = 0; frame < 90; ++frame) {
        const float before = light->intensity;
        BattleFrame();
        // Counts the rises in brightness, so a flash that lasts for several frames counts once.
        flashes += light->intensity > before;
    }
    EXPECT_EQ(flashes, 1);
    // The light must be back at its own intensity after the flash, and not left at the bright one.
    EXPECT_EQ(light->intensity, 1);
}

TEST_F(Scenery, DecorationsMove) {
    const auto all = Build(R"(All
    Eye turn=0,315,0 tag=MainCamera : Camera
    Sheet : MeshRenderer sharedMaterials=[Unlit] + Spritesheetplayer _uvTieX=4 _uvTieY=2
    Snow : ParticleSystem + DV_Environment_White_poligon_Snow maxScale=5,5,5 + SnowMover effectDirectTransform=Upwind angleFrame=30,90
    Upwind at=0,0,9
    Spinner : SimpleRotate selectedAxis=Yaxis speed=90
    Street : ReplaceSubMeshWithTemplate replacements=[{childName=Plot template=@Cottage}]
        Plot at=7,0,0
)");
    Run(1);
    // Counted from 0, the last cell but one is cell 6: column 2 of 4, an offset of 0.5, in the
    // second row.
    EXPECT_EQ(all->Child("Sheet")->Get<MeshRenderer>()->OwnMaterial()->TextureOffset("_MainTex"), (Vec2{0.5f, 0}))
        << "it stops at the last cell but one of 4 x 2";
    // The camera looks 45 degrees off the wind. The snow's box grows from 1 to 5 between 90 and 0 degrees, so it is half way. The snow
    // moves up to 10 metres ahead between 90 and 30 degrees, so it is at three quarters. It falls from 5 metres above the camera.
    EXPECT_NEAR(all->Child("Snow")->Get<ParticleSystem>()->boxSize.x, 3, 0.01f);
    // The angle is 45 degrees, so the box is 1 + 4 x 45 / 90 = 3 wide and the snow is 10 x 45 / 60
    // = 7.5 m ahead, along z, where Upwind lies.
    EXPECT_LT(Distance(all->Child("Snow")->Position(), {0, 5, 7.5f}), 0.01f);
    // Run may pass its second by part of a frame, so the angle can be slightly more than 90.
    EXPECT_NEAR(all->Child("Spinner")->Rotation().EulerAngles().y, 90, 4);
    EXPECT_FALSE(all->Child("Street/Plot"));
    // The new object goes by its template's name and takes over the place of the one it replaced.
    EXPECT_EQ(all->Child("Street/Cottage")->Position(), (Vec3{7, 0, 0}));
}

TEST_F(Scenery, ThingsThatNoPlaceHasYetDoTheirWork) {
    const float shadows = QualityLevels::ShadowDistance();
    const auto place = Build(R"(
Place : ShadowDistanceSwitcher shadowDistance=777 + MaterialManager
    Steam : ParticleSystem emissionRate=0 + ParticleBreaker workTime=0.5 silenceTime=0.5
    Box at=0,20,0 : MeshRenderer mesh=crate + MeshCollider + Sprite2dMeshColliderCrutch
    Hut : CrashObject defaultVersion=Whole crashVersion=Ruin
        Whole
        Ruin active=no
    Decals : MeshRenderer sharedMaterials=[Blended] + StickerKitHV offsets=[{id=4 value=0.5,0}]
)");
    EXPECT_EQ(QualityLevels::ShadowDistance(), 777);
    // Half a second of work is followed by half a second of silence, so 0.6 s falls in the first
    // silence and 1.2 s in the second spell of work.
    for (const bool steams : {false, true}) {
        Run(0.6);
        EXPECT_EQ(place->GetFirstBelow<ParticleSystem>()->IsPlaying(), steams);
    }
    // The ray starts above the box and looks down. Without a working collider on the box it would
    // go on to the ground.
    EXPECT_EQ(Physics::Ray({0, 30, 0}, -Vec3::Up).Object(), place->Child("Box"));
    place->GetFirstBelow<CrashObject>()->Crash();
    // Ruin begins inactive, so finding it, and no longer finding Whole, means that the two
    // versions have changed places.
    EXPECT_TRUE(Scenes::Find("Ruin") && !Scenes::Find("Whole"));
    const auto decals = place->Child("Decals");
    // There is no offset for id 3, so the decals are hidden; id 4 has one and shows them again. It
    // comes last, so its offset is the one read below.
    for (const int id : {3, 4}) {
        decals->Get<StickerKit>()->TryActivate(id);
        EXPECT_EQ(decals->Shown(), id == 4);
    }
    EXPECT_EQ(decals->Get<MeshRenderer>()->OwnMaterial()->TextureOffset("_MainTex").x, 0.5f);

    // Of two kept objects with the same name the earlier survives the change of scene, while the
    // later one and the ordinary place are gone.
    const auto first = Build("Kept : IndestructibleObject"), second = Build("Kept : IndestructibleObject");
    Scenes::Replace("next", [] {});
    Run(0.1);
    EXPECT_TRUE(first && !second && !place);
    // The place took its shadow distance of 777 with it when it went.
    EXPECT_EQ(QualityLevels::ShadowDistance(), shadows);
}

TEST_F(Scenery, AMapBuildersMarkIsReadFromTheMapAndShowsNothing) {
    const auto place = Build("Mark : GizmoWrapper size=2 color=#FF0000");
    const auto mark = place->Get<GizmoWrapper>();
    EXPECT_TRUE(mark->size == 2 && mark->color.r == 1 && mark->color.g == 0);
    mark->SetColorAndSize({0, 1, 0, 1}, 3);
    Run(0.1);
    // HiddenToo widens the search, so a renderer that was merely switched off would be found and
    // fail this.
    EXPECT_TRUE(mark->size == 3 && mark->color.g == 1 && !place->GetFirstBelow<ObjectRenderer>(HiddenToo));
}
