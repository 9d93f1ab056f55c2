#pragma once

#include "engine/sprites/BaseSprite.h"

class VehicleController;

// An arrow at the edge of the screen: the way to turn to one enemy. Its picture points up.
class EnemyPointer : public Component {
public:
    static constexpr float MAIN_ENEMY_SCALE_MULTIPLIER = 1.25f;
    static constexpr Colour MAIN_ENEMY_COLOR{0.7f, 0.7f, 0.7f, 1};

    Ref<VehicleController> Vehicle;

    void Init(const Ref<VehicleController>& enemy);  // once, when it has been made
    // The main enemy is the last with whom the player has exchanged missiles.
    bool IsMain() const { return isMain; }
    void IsMain(bool value);  // larger, and never faded
    void Alpha(float value);  // of all its sprites

    float PointTheWay();  // in radians from the screen's top, clockwise

private:
    Ref<BaseSprite> sprite;
    bool isMain = false;
    Vec3 regularScale;
    Colour regularColor;
};
