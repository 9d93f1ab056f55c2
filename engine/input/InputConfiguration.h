#pragma once

#include "engine/input/ControllerMap.h"
#include "engine/input/CustomController.h"
#include "engine/input/InputAction.h"
#include "engine/input/InputBehavior.h"

#include <string>
#include <vector>

// The actions that players have, and the keys that trigger them: "Input/Controls" in the resources.
struct InputConfiguration {
    std::vector<InputAction> actions;
    std::vector<MapCategory> categories;
    std::vector<InputBehavior> behaviors;
    std::vector<CustomController> customControllers;
    std::vector<ControllerMap> maps;

    // Logs mistakes with file and line, and leaves them out.
    static InputConfiguration Parse(const std::string& text, const std::string& file);
};
