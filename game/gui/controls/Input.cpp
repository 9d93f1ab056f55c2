#include "game/gui/controls/Input.h"

#include "engine/input/InputMap.h"
#include "game/options/Edition.h"

namespace Bravik::Input {
static constexpr int inputPlayerId = 0;
static Ref<::InputPlayer> inputPlayer;
static Ref<CustomController> touchController;

Ref<::InputPlayer> InputPlayer() {
    if (!inputPlayer) {
        inputPlayer = InputMap::GetPlayer(inputPlayerId);
        touchController = inputPlayer->GetCustomController("touchController");
        UpdateMapsStatus();
    }
    return inputPlayer;
}

Ref<CustomController> TouchController() {
    InputPlayer();
    return touchController;
}

int MapCategoryId() {
    const auto& categories = InputMap::MapCategories();
    const auto found = std::ranges::find(categories, Edition::Current().controls, &::MapCategory::name);
    return found == categories.end() ? -1 : found->id;
}

void UpdateMapsStatus() {
    InputPlayer()->SetMapsEnabled(true, Edition::Current().controls);
}

bool GetButton(const std::string& action) {
    return InputPlayer()->GetButton(action);
}

bool GetButtonDown(const std::string& action) {
    return InputPlayer()->GetButtonDown(action);
}

float GetAxis(const std::string& action) {
    return InputPlayer()->GetAxis(action);
}
}
