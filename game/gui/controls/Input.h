#pragma once

#include <string>

#include "engine/input/CustomController.h"
#include "engine/input/InputPlayer.h"

// The player's input by action: "Fire Primary", "Turn Left/Right". Content decides which key or on-screen control triggers it.
namespace Bravik::Input {
bool GetButton(const std::string& action);      // held
bool GetButtonDown(const std::string& action);  // went down in this frame
float GetAxis(const std::string& action);       // -1 to 1

Ref<::InputPlayer> InputPlayer();
Ref<CustomController> TouchController();  // the on-screen controls write to it, in InputSourceUpdateEvent
int MapCategoryId();                      // of this edition's key maps; -1 if there are none
void UpdateMapsStatus();                  // enables this edition's key maps; needed again after loading stored ones
}
