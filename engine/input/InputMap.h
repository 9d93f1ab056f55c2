#pragma once

#include "engine/input/InputPlayer.h"
#include "engine/objects/Handler.h"

#include <string>
#include <vector>

// The input library: turns what hands do into actions that have names. Which key does what is content.
namespace InputMap {
// Once at the start; `file` is named in the log where the text has mistakes.
void Load(const std::string& text, const std::string& file);
bool IsReady();

const std::vector<InputAction>& Actions();
const std::vector<MapCategory>& MapCategories();
const InputAction* GetAction(int id);  // none when there is no such one

Ref<InputPlayer> GetPlayer(int id);  // none but 0, the one who plays

// Comes once a frame, before actions are worked out: what the controls on the screen tell then counts at once.
extern Event<> InputSourceUpdateEvent;

extern Event<ControllerType> LastActiveControllerChangedEvent;

void Update();  // by the host program, once a frame after RawInput::NextFrame()

// Spare: nothing calls these.
ControllerType LastActiveController();
}
