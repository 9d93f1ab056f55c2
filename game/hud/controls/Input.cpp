#include "game/hud/controls/Input.h"

#include "engine/input/InputMap.h"
#include "game/foundation/options/GameDataEditions.h"
#include "game/foundation/options/Interface.h"
#include "game/foundation/tools/DT.h"

namespace Bravik::Input {
static constexpr int inputPlayerId = 0;
static Ref<::InputPlayer> inputPlayer;
static Ref<CustomController> touchController;

static std::string MapCategory() {
    switch (GameDataEditions::CurInterface()) {
        case Interface::Drovane:
        case Interface::Quillon:
        case Interface::Pemzik:
        case Interface::Yselle:
            return "Tank";
        case Interface::Orvalis:
            return "Space Ship";
        case Interface::Halvren:
        case Interface::Kestrane:
            return "Aircraft";
        case Interface::Morkane:
            return "Helicopter";
        case Interface::Nortage:
            return "Nortage";
        case Interface::Zentrik:
            return "Car";
    }
    return {};
}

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
    const auto found = std::ranges::find(categories, MapCategory(), &::MapCategory::name);
    return found == categories.end() ? -1 : found->id;
}

void UpdateMapsStatus() {
    const std::string category = MapCategory();
    if (category.empty()) return DT::LogError("Set required input category for new game!");
    InputPlayer()->SetMapsEnabled(true, category);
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
