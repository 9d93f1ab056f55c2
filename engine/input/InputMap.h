#pragma once

#include "engine/input/InputPlayer.h"

#include <string>
#include <vector>

// The input library: turns what hands do into actions that have names. Which key does what is content.
namespace InputMap {
// Reads the configuration. Every mistake is logged with `file` and line; false when nothing could be used.
bool Load(const std::string& text, const std::string& file);
bool Ready();

const std::vector<InputAction>& Actions();
const std::vector<MapCategory>& MapCategories();
const std::vector<int>& KeyboardLayouts();
const InputAction* Action(int id);
const InputAction* Action(const std::string& name);

InputPlayer* SystemPlayer();
InputPlayer* Player(int id);

// Comes once a frame, before actions are worked out: what is written into a custom controller counts at once.
// extern Event<> InputSourceUpdate;
// extern Event<ControllerType> LastActiveControllerChanged;
ControllerType LastActiveController();

void Update();  // by the host program, once a frame
}
