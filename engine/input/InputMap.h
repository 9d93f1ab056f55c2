#pragma once

#include "engine/input/InputPlayer.h"
#include "engine/objects/Handler.h"

#include <string>
#include <vector>

// The input library: turns keys, buttons and axes into named actions. Content decides which key does what.
namespace InputMap {
// Call this once at the start. The log names `file` when the text has mistakes.
void Load(const std::string& text, const std::string& file);
bool IsReady();

const std::vector<InputAction>& Actions();
const std::vector<MapCategory>& MapCategories();
const InputAction* GetAction(int id);  // null if there is none

Ref<InputPlayer> GetPlayer(int id);  // 0 is the only player

// Raised once a frame, before actions are computed, so that the on-screen controls can still change them.
extern Event<> InputSourceUpdateEvent;

extern Event<ControllerType> LastActiveControllerChangedEvent;

void Update();  // called by the host program once a frame, after RawInput::NextFrame()

// Spare: nothing calls these.
ControllerType LastActiveController();
}
