#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"

class VehicleController;

// The nameplate of one vehicle: name and armour. Flags, avatars, clans, damage and messages are still to come.
class TankIndicator : public Component {
public:
    Ref<SceneObject> wrapper;  // stands over the vehicle
    Ref<SlicedSprite> healthBar;
    Ref<TextMesh> playerName;
    Ref<SceneObject> sprKillerAim;  // on the one who destroyed the player last
    Colour friendColor, enemyColor;
    std::string friendBar, enemyBar;  // pictures
    float minScaleRatio = 0.5f;
    float pixelsIndicatorUpToPer1000M = 5;

    Ref<VehicleController> Vehicle;

    bool Hidden() const { return hidden; }
    void Hidden(bool value);
    bool IsOffenderForMain() const;
    void IsOffenderForMain(bool value);
    void RedrawHealthBar(int newValue);
    void Init();
    void UpdateElements();

    void EachFrameLate() override;

private:
    bool hidden = false;
    float fullWidth = 0;  // of the bar
};
