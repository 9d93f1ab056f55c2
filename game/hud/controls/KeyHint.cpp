#include "game/hud/controls/KeyHint.h"

#include "engine/data/SceneClass.h"
#include "engine/input/InputMap.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/controls/Input.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(KeyHint, Component, action)

// The first of an action's keys is its main one. The player may have chosen another key, or left the action without one.
static Key MainKey(const std::string& action) {
    const auto keys = Bravik::Input::InputPlayer()->GetFirstMapInCategory(ControllerType::Keyboard, Bravik::Input::MapCategoryId());
    if (!keys) return Key::None;
    for (const ActionElementMap& element : keys->elementMaps) {
        const InputAction* each = InputMap::GetAction(element.actionId);
        if (each && each->NameTowards(element.axisContribution) == action && element.key != Key::None) return element.key;
    }
    return Key::None;
}

std::string KeyHint::Caption(Key key) {
    std::string text = "KeyName_" + KeyName(key);
    std::erase(text, ' ');
    return Localizer::ContainsKey(text) ? Localizer::GetText(text) : KeyCaption(key);
}

void KeyHint::BeforeFirstFrame() {
    const Key key = BattleGUI::IsTargetPlatformForShowingJoysticks() ? Key::None : MainKey(action);
    if (key == Key::None) return object.Active(false);
    object.Get<TextMesh>()->text = Caption(key);
}
