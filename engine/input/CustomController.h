#pragma once

#include "engine/objects/Tracked.h"

#include <string>
#include <vector>

// A controller whose buttons and axes the game itself moves: the on-screen controls. A value stays until the next write. Writing to an
// element that doesn't exist only logs a warning.
class CustomController : public Tracked {
public:
    struct Element {
        int id = 0;
        std::string name;
        float value = 0;
    };
    std::string tag;
    std::vector<Element> axes, buttons;

    void SetAxisValue(const std::string& name, float value);
    void SetButtonValue(const std::string& name, bool pressed);
    void SetButtonValue(int index, bool pressed);

    // Spare: nothing calls these.
    void SetButtonValueById(int elementId, bool pressed);

private:
    void Missing(const std::string& element);
    std::vector<std::string> reported;
};
