#pragma once

#include "engine/sprites/BaseSprite.h"

class VehicleController;

// An arrow at the edge of the screen that shows which way to turn towards an enemy. Its picture points up.
class EnemyPointer : public Component {
public:
    static constexpr float MAIN_ENEMY_SCALE_MULTIPLIER = 1.25f;
    static constexpr Colour MAIN_ENEMY_COLOR{0.7f, 0.7f, 0.7f, 1};

    Ref<VehicleController> Vehicle;

    void Init(const Ref<VehicleController>& enemy);  // call it once, on a new arrow
    // The main enemy is the last one that exchanged missiles with the player.
    bool IsMain() const { return isMain; }
    void IsMain(bool value);  // the main enemy's arrow is larger, and never faded
    void Alpha(float value);  // of all its sprites

    float PointTheWay();  // returns radians clockwise from the top of the screen

private:
    Ref<BaseSprite> sprite;
    bool isMain = false;
    Vec3 regularScale;
    Colour regularColor;
};
