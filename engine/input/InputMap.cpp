/*
 * Owns the configuration and the one player made from it, and brings them up to date once a frame.
 * Until Load has made the player, Update does nothing. The active controller is looked for last,
 * after the listeners and the player have had their turn.
 */
#include "engine/input/InputMap.h"

#include "engine/device/Device.h"

#include <algorithm>

namespace InputMap {
Event<> InputSourceUpdateEvent;
Event<ControllerType> LastActiveControllerChangedEvent;

namespace {
InputConfiguration configuration;
std::unique_ptr<InputPlayer> player;
ControllerType lastActive = ControllerType::Keyboard;

void FindActiveController() {
    // The last controller stays active while it is in use, because a click on an on-screen control uses both that control and the mouse.
    if (player->IsActive(lastActive)) return;
    // The order decides when several come into use at once: a key wins over the mouse. If none is
    // in use, the last one stays.
    for (const auto type : {ControllerType::Keyboard, ControllerType::Mouse, ControllerType::Joystick, ControllerType::Custom}) {
        if (!player->IsActive(type)) continue;
        lastActive = type;
        return LastActiveControllerChangedEvent(type);
    }
}
}

void Load(const std::string& text, const std::string& file) {
    // The player keeps a reference to `configuration`, so it has to go before the content is
    // replaced.
    player.reset();
    configuration = InputConfiguration::Parse(text, file);
    player = std::make_unique<InputPlayer>(0, "Player0", configuration);
    // Custom means the on-screen controls.
    lastActive = Device::TouchControls() ? ControllerType::Custom : ControllerType::Keyboard;
}

bool IsReady() {
    return player != nullptr;
}
const std::vector<InputAction>& Actions() {
    return configuration.actions;
}
const std::vector<MapCategory>& MapCategories() {
    return configuration.categories;
}

const InputAction* GetAction(int id) {
    const auto found = std::ranges::find(configuration.actions, id, &InputAction::id);
    return found == configuration.actions.end() ? nullptr : &*found;
}

Ref<InputPlayer> GetPlayer(int id) {
    return id == 0 ? player.get() : nullptr;
}
ControllerType LastActiveController() {
    return lastActive;
}

void Update() {
    if (!IsReady()) return;
    InputSourceUpdateEvent();
    player->Update();
    FindActiveController();
}
}
