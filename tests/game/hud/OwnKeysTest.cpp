/*
 * Checks that a player's own keys survive being stored and loaded again, and that stored text
 * which can't be used gives way to the standard keys. The fixture builds the remapping panel from
 * a template and works out the preference under which the panel stores its map. Each test changes
 * the live map, saves it through the panel, and restarts: the defaults are loaded first, then the
 * stored map over them.
 */
#include "engine/data/Templates.h"
#include "engine/device/Preferences.h"
#include "engine/input/InputMap.h"
#include "engine/objects/Scenes.h"
#include "game/gui/controls/Input.h"
#include "game/hangar/settings/UserRemapKeyboard.h"
#include "harness/StartedGame.h"
#include "tests/engine/sprites/InterfaceFixture.h"

namespace {
struct OwnKeys : StartedGame, InterfaceTest {
    static constexpr int fire = 0, zoom = 8, tankKeys = 1;  // ids in Controls.xml
    Ref<UserRemapKeyboard> panel;
    std::string storeKey;  // where the panel stores the map of keys

    OwnKeys() {
        Templates::Build("keys", "Keys : UserRemapKeyboard factory=Rows\n    Rows : List cell=@Hangar/KeyRow");
        panel = Scenes::FindFirst<UserRemapKeyboard>();
        storeKey = "Drovane|playerName=" + Bravik::Input::InputPlayer()->name +
                   "|dataType=ControllerMap|controllerMapType=KeyboardMap|categoryId=1|layoutId=0|hardwareIdentifier=Keyboard";
        panel->LoadAllMaps();
    }

    static Ref<ControllerMap> Map() { return Bravik::Input::InputPlayer()->GetFirstMapInCategory(ControllerType::Keyboard, tankKeys); }
    // An action may have a second key, which comes after this one.
    static ActionElementMap& MainKey(int action) { return *std::ranges::find(Map()->elementMaps, action, &ActionElementMap::actionId); }

    void Restart() {
        Bravik::Input::InputPlayer()->LoadDefaultMaps(ControllerType::Keyboard);
        panel->LoadAllMaps();
    }
};
}

TEST_F(OwnKeys, ADamagedMapGivesTheStandardKeys) {
    MainKey(fire).key = Key::Tab;
    panel->SaveAllMaps();
    Restart();
    // Shows that the stored map really is used. Without this, Space below could also come from a
    // save that never worked.
    ASSERT_EQ(MainKey(fire).key, Key::Tab);

    const std::string sound = Preferences::GetText(storeKey);
    // Replaces the first occurrence in a copy, so that sound stays whole for the next case. The
    // old text must occur, or replace would throw.
    const auto with = [&](const std::string& old, const std::string& fresh) {
        return std::string(sound).replace(sound.find(old), old.size(), fresh);
    };
    for (const std::string& damaged : {std::string(), sound.substr(0, sound.size() / 2), with("\"W\"", "\"?!\""),
                                       with("categoryId=\"1\"", "categoryId=\"3\""), with("Keyboard", "Mouse")}) {
        Preferences::SetText(storeKey, damaged);
        Restart();
        EXPECT_EQ(MainKey(fire).key, Key::Space) << damaged;
    }
}

TEST_F(OwnKeys, KeysOutliveAVersionWithOtherActions) {
    MainKey(fire).key = Key::Tab;
    MainKey(zoom).actionId = 99;  // which this version doesn't know
    panel->SaveAllMaps();
    Restart();
    EXPECT_EQ(MainKey(fire).key, Key::Tab);
    // The stored map has no key for zoom any more, so the standard one is filled in.
    EXPECT_EQ(MainKey(zoom).key, Key::LeftShift);
    EXPECT_EQ(Preferences::GetText(storeKey), Map()->ToXml()) << "what is stored was mended, too";
}
