#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/gui/pages/IActivated.h"

// Switches between states that the scene describes and code selects by number. Each state lists changes to objects. What an earlier state
// changed stays that way unless the new state changes it, too.
class ActivationScript : public Component, public IActivated {
public:
    // Only the enabled changes are applied, in this order.
    struct ElementStateData {
        bool changeActivityEnabled = false, isActive = true;
        bool textEnabled = false;
        std::string text;  // for a sprite, the name of its picture
        bool colorEnabled = false;
        Colour color;
        bool sizeEnabled = false;
        Vec3 size;
        bool localPositionEnabled = false;
        Vec3 localPosition;
        bool localRotationEnabled = false;
        Vec3 localRotation;  // degrees
        bool localScaleEnabled = false;
        Vec3 localScale;
    };
    struct ElementState {
        Ref<SceneObject> go;
        ElementStateData stateData;
    };
    struct ElementStateArray {
        std::string description;
        std::vector<ElementState> elementsArray;
    };

    std::vector<ElementStateArray> states;
    int activeState = 1, inactiveState = 0, initState = 0;

    bool Activated() const override { return state == activeState; }
    void Activated(bool on) override;
    int State() const override { return state; }
    void State(int newState) override;  // an unknown number is ignored

    void WhenWoken() override { Init(); }

    // Spare: nothing calls these.
    std::string StateString() const;

private:
    void Init();
    void UpdateStateObjects();

    int state = 0;
    bool isInited = false;
};
