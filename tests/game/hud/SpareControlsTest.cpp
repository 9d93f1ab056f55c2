// Controls and indicators that no screen of the content uses.
#include "engine/device/Preferences.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/objects/Scenes.h"
#include "game/hangar/settings/InputSettingsSaveLoad.h"
#include "game/spare/BaseScreenControl.h"
#include "game/spare/EasyCamera.h"
#include "tests/game/hud/BattleScreenFixture.h"

namespace {
using Dummy = ShownVehicle<VehicleController>;

struct SpareControls : BattleScreenFixture<Dummy> {
    Ref<Dummy> tank = MakeVehicle(me);

    SpareControls()
        : BattleScreenFixture(
              "Eye tag=MainCamera : Camera + GroundCamera\nMapCornerBL\n    MapCornerTR at=100,0,100\nBattleGUI : BattleScreenDV") {
        Appear(tank);
    }

    // The inner block ends the life of together before Step runs the first frame.
    void Build(const std::string& text) {
        {
            const Scenes::WakingTogether together;
            Templates::Build("test", text, page);
        }
        Step();
    }
    // A hidden sprite counts as 0, so a sum of 0 in the tests covers both ways of being invisible.
    float Alpha(const char* sprite) const { return page->Child(sprite)->Shown() ? page->Child(sprite)->Get<BaseSprite>()->colour.a : 0; }
};
}

TEST_F(SpareControls, AScreenControlHoldsItsButtonAndTellsEachChangeOnce) {
    // 15 is the id of the touch controller's zoom button.
    Build(R"(
Zoom at=900,500 active=no : ClickableItem + BoxCollider2D size=100,40 + SlicedSprite picture=btnOrange dimensions=100,40
    + BaseScreenControl uiItem=. controlSprite=. colorDisabledState=#000000
Controls : ScreenController buttons=[{inputMapButtonId=15 guiButton=Zoom}]
)");
    const auto control = page->Child("Zoom")->Get<Bravik::ScreenControls::BaseScreenControl>();
    control->StateChangedAction += {&*page, [&](Ref<Bravik::ScreenControls::BaseScreenControl>, bool on) { heard += on ? "on " : "off "; }};
    // The object was built with active=no, so this change is held back. It is told at Active(true)
    // below, which is why "off" comes first in what is heard.
    control->Deactivate();
    EXPECT_EQ(heard, "") << "it is hidden, and tells it when it is shown";
    control->object.Active(true);
    // The red of colorDisabledState=#000000, put on the sprite because the control is still
    // deactivated.
    EXPECT_EQ(control->controlSprite->colour.r, 0);
    control->Activate();
    // The second call changes nothing, so "on" is heard once.
    control->Activate();
    EXPECT_EQ(heard, "off on ");
    // Fingers may miss it a little: Area is larger on each side by 0.07 of half its size.
    EXPECT_NEAR(control->Area.x, 850 - 3.5, 0.01);
    // The button measures 100 by 40 around 900,500. Half its width is 50, and 0.07 of that is 3.5,
    // so the left edge moves from 850 to 846.5. Half its height is 20, which adds 1.4 above and
    // 1.4 below.
    EXPECT_NEAR(control->Area.height, 40 + 2 * 1.4, 0.01);

    Scenes::Find("BattleGUI")->Active(false);  // its own button writes the same element
    Down({900, 500});
    EXPECT_TRUE(Bravik::Input::GetButton("Zoom"));
    Up({900, 500});
    EXPECT_FALSE(Bravik::Input::GetButton("Zoom"));
    EXPECT_TRUE(log.Has(Log::Level::Info, "Zoom: OnClick"));
}

TEST_F(SpareControls, HitsShowFromWhereAndHowHardAndThenFade) {
    Build(R"(
Arrow : Sprite + AttackDirectionIndicator indicator=. wrapper=.
Flare : Sprite
Sum : Sprite
Tints : DamageEffectScreen sprDamageEffectScreen=Flare startColor=#FF000000 minEndColor=#FF000000 maxEndColor=#FF0000
    + DamageEffectScreenAlt sprDamageEffectScreen=Sum startColor=#FF000000 endColor=#FF0000
)");
    const auto attacker = MakeVehicle(2);
    attacker->object.pose.position = {30, 0, 0};
    // Gives the 75 of the hits below a scale: it is half of 150, hence the 0.5 expected of Flare.
    attacker->data->attack = 150;
    // The first argument is the vehicle that is hit, the last one the shooter. The player's own
    // hit on another vehicle must show nothing.
    Hit(2, 75, me);
    EXPECT_EQ(Alpha("Arrow") + Alpha("Flare") + Alpha("Sum"), 0);

    Hit(me, 75, 2);
    // The attacker was moved 30 along x, so the arrow's up axis has to point almost exactly that
    // way.
    EXPECT_GT(page->Child("Arrow")->Rotation().Up().x, 0.9f);
    EXPECT_NEAR(Alpha("Flare"), 0.5, 0.05) << "half of the attacker's usual hit";
    EXPECT_NEAR(Alpha("Sum"), 0.5, 0.05) << "half of what gives full strength";
    Step(4);
    EXPECT_EQ(Alpha("Arrow") + Alpha("Flare") + Alpha("Sum"), 0);
}

TEST_F(SpareControls, WhatIsStoredOnTheDeviceReachesTheControls) {
    // Both values are stored before the controls are built, since the test is about what they take
    // up at their start.
    Preferences::SetInt("SwapControls", 1);
    Preferences::SetFloat("MoveJDeadZoneY", 0.2f);
    Build(R"(
Left
Right active=no
Stick : InputSettingsSaveLoad + MirrorControls objectsForMirror=[.] + SwapControlsWithObjectGroups baseSettingsObjectsGroup=[Left] swappedSettingsObjectsGroup=[Right]
)");
    // The mirrored object is turned over by a negative x scale. The swap shows the group Right,
    // which was built hidden, and hides Left.
    EXPECT_EQ(page->Child("Stick")->pose.scale.x, -1);
    EXPECT_TRUE(page->Child("Right")->Shown() && !page->Child("Left")->Shown());

    const auto stored = page->GetFirstBelow<InputSettingsSaveLoad>();
    EXPECT_EQ(stored->DeadZoneY(), 0.2f);
    // Nothing was stored for this one, so it shows the default.
    EXPECT_EQ(stored->SensetivityX(), 0.5f);
    // The setters write through to the preferences, as the two checks after them read back without
    // any separate save.
    stored->TurretTypeIndex(1);
    stored->DeadZoneX(0.1f);
    EXPECT_EQ(Preferences::GetInt("TurretControlType"), 1);
    EXPECT_EQ(Preferences::GetFloat("MoveJDeadZoneX"), 0.1f);
    stored->ResetToDefault();
    EXPECT_EQ(stored->TurretTypeIndex(), 0);
    EXPECT_EQ(stored->DeadZoneX(), 0.07f);
}

TEST_F(SpareControls, ASecondCameraFollowsAndAButtonForAnotherPlatformHides) {
    Build("Second : Camera fieldOfView=10 + EasyCamera\nbtnTable : Module_ButtonOpenBattleStats wrapper=Face\n    Face : StateEventSender");
    page->GetFirstBelow<EasyCamera>()->Set(Camera::Main());
    // Second was built with a field of view of 10. That the same point lands on the same spot of
    // both views needs an equal lens as well as an equal pose.
    EXPECT_EQ(page->GetFirstBelow<Camera>()->WorldToViewport({3, 1, 20}), Camera::Main()->WorldToViewport({3, 1, 20}));
    EXPECT_FALSE(page->Child("btnTable/Face")->Shown());
}
