#pragma once

#include <string>

#include "engine/input/CustomController.h"
#include "engine/input/InputPlayer.h"

// What the player asks for, by the names of the actions: "Fire Primary", "Turn Left/Right". Which key or control on the
// screen does it is content.
namespace Bravik::Input {
bool GetButton(const std::string& action);      // held
bool GetButtonDown(const std::string& action);  // went down in this frame
float GetAxis(const std::string& action);       // -1 to 1

Ref<::InputPlayer> InputPlayer();
Ref<CustomController> TouchController();  // the controls on the screen write into it, in InputSourceUpdateEvent
int MapCategoryId();                      // of this edition's key maps
void UpdateMapsStatus();                  // switches this edition's key maps on; again after stored ones were loaded
}
