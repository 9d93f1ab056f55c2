#pragma once

#include "engine/input/InputAction.h"

#include <memory>
#include <string>
#include <vector>

// One key, button or axis of a controller drives one action, or one direction of it.
struct ActionElementMap {
    int id = 0;
    int actionId = 0;
    Pole pole = Pole::Positive;
    Key key = Key::None;  // on a keyboard
    int modifiers = 0;
    int element = -1;     // on another controller: its button or axis
    bool isAxis = false;  // the whole axis drives the action
    bool inverted = false;
};

class ControllerMap {
public:
    ControllerType controller = ControllerType::Keyboard;
    int categoryId = 0, layoutId = 0;
    std::vector<ActionElementMap> elementMaps;

    std::string MapTypeText() const;         // "KeyboardMap"
    std::string HardwareIdentifier() const;  // "Keyboard"

    ActionElementMap& CreateElementMap(int actionId, Pole pole, Key key, int modifiers = 0);
    // False when there is no element map with this id.
    bool ReplaceElementMap(int id, int actionId, Pole pole, Key key, int modifiers = 0);

    std::string ToXml() const;
    static std::shared_ptr<ControllerMap> FromXml(const std::string& text);  // none when it can't be read
};
