#pragma once

#include "engine/input/ControllerMap.h"
#include "engine/input/CustomController.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputBehavior.h"

#include <string>
#include <vector>

// The content that says what players can do and which keys do it: "Input/Controls" in the resources.
struct InputConfiguration {
    std::vector<InputAction> actions;
    std::vector<MapCategory> categories;
    std::vector<InputBehavior> behaviors;
    std::vector<CustomController> customControllers;
    std::vector<ControllerMap> maps;

    // Leaves out what it can't understand and logs it with file and line.
    static InputConfiguration Parse(const std::string& text, const std::string& file);
};
