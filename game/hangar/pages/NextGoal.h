#pragma once

#include <string>

#include "engine/objects/Component.h"

class BaseSprite;
class ProgressBar;
class TextMesh;

// In the main menu: what the player plays for, the next vehicle or battle map, and how far it is. Once he can pay the vehicle, it leads
// there.
class NextGoal : public Component {
public:
    Ref<TextMesh> lblName, lblHowFar;
    Ref<ProgressBar> bar;
    Ref<BaseSprite> sprVehicle;
    Ref<SceneObject> btnGoThere;  // in its place

    void WhenWoken() override;
    void WhenEnabled() override { Refresh(); }
    void GoThere();  // of the button

private:
    void Refresh();
    void ShowLevel(const std::string& name, int level);
    void Show(const std::string& name, const std::string& howFar, float share);

    int vehicle = 0;  // that he can pay
};
