#pragma once

#include "engine/input/InputAction.h"
#include "engine/input/Key.h"
#include "engine/objects/Tracked.h"

#include <memory>
#include <string>
#include <vector>

// Maps one key, button or axis of a controller to an action, or to one direction of it.
struct ActionElementMap {
    int id = 0;  // within its map
    int actionId = 0;
    AxisContribution axisContribution = AxisContribution::Positive;
    Key key = Key::None;    // on a keyboard
    int element = -1;       // on other controllers: the index of the button or axis
    bool isAxis = false;    // a whole axis
    bool inverted = false;  // an axis whose positive end drives the action's negative direction
};

// What the keys, buttons and axes of a controller do, for one category.
class ControllerMap : public Tracked {
public:
    ControllerType controller = ControllerType::Keyboard;
    int categoryId = 0, layoutId = 0;  // the layout is only part of the name under which a changed map is stored
    std::vector<ActionElementMap> elementMaps;

    std::string MapTypeText() const { return ToString(controller) + "Map"; }
    std::string HardwareIdentifier() const { return ToString(controller); }

    ActionElementMap& CreateElementMap(int actionId, AxisContribution pole, Key key);
    // False when there is no element map with this id.
    bool ReplaceElementMap(int id, int actionId, AxisContribution pole, Key key);

    std::string ToXml() const;
    static std::unique_ptr<ControllerMap> FromXml(const std::string& text);  // none when it can't be read
};
