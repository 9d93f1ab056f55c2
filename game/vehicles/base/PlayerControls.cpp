/*
 * Stands between the vehicles and the input, and filters it while the table or settings window is
 * open. The readers by name all ask IsAllowed first, and a refused action reads as not pressed or
 * as 0, so vehicles need no case of their own for it.
 */
#include "game/vehicles/base/PlayerControls.h"

#include <set>

#include "engine/input/RawInput.h"
#include "engine/objects/SceneObject.h"
#include "game/gui/controls/Input.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

bool PlayerControls::AreTaken() {
    return (table && table->Active()) || (settings && settings->Active());
}

// Names must match exactly: one in neither set is refused while a window is open. Those in
// `driving` are refused as well if the game is a flying one.
static bool IsAllowed(const std::string& action) {
    static const std::set<std::string> driving{"Move Forward/Backward", "Turn Left/Right", "Strafe Left/Right", "Turn Up/Down", "Brake"},
        always{"Accelerator", "Center Turret", "Use Consumable 1", "Use Consumable 2", "Use Consumable 3", "Use Super Weapon"};
    return !PlayerControls::AreTaken() || always.contains(action) || (driving.contains(action) && !GameData::IsGame(flying));
}

bool PlayerControls::GetButton(const std::string& action) {
    return IsAllowed(action) && Bravik::Input::GetButton(action);
}

bool PlayerControls::GetButtonDown(const std::string& action) {
    return IsAllowed(action) && Bravik::Input::GetButtonDown(action);
}

float PlayerControls::GetAxis(const std::string& action) {
    return IsAllowed(action) ? Bravik::Input::GetAxis(action) : 0;
}

Vec3 PlayerControls::Tilt() {
    return AreTaken() ? ProfileInfo::initialAcceleration : RawInput::Acceleration();
}
