#pragma once

#include <map>
#include <string>
#include <vector>

// A controller whose buttons and axes the game moves itself: the controls on the screen.
// Values hold until they are written again. An element that doesn't exist is logged once and ignored.
class CustomController {
public:
    struct Element {
        int id;
        std::string name;
        float value = 0;
    };

    std::string tag;
    std::vector<Element> axes, buttons;

    void SetAxisValue(const std::string& name, float value);
    void SetButtonValue(const std::string& name, bool pressed);
    void SetButtonValue(int index, bool pressed);
    void SetButtonValueById(int elementId, bool pressed);
};
