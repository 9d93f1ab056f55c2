#pragma once

#include <vector>

#include "engine/sprites/BaseSprite.h"

// Groups the sprites by kind of control, so that tutorial lessons can show the controls one by one.
class GUIControlSpriteGroups : public Component {
public:
    using Group = std::vector<Ref<BaseSprite>>;

    static inline Ref<GUIControlSpriteGroups> instance;

    Group moveJoystickSprites, upDownJoystickSprites, primaryFireBtnSprites, secondaryFireBntSprites, throttleLevelSprites,
        gunSightCircleSprites, zoomSprites;

    static const Group& MoveJoystickSprites() { return instance->moveJoystickSprites; }
    static const Group& UpDownJoystickSprites() { return instance->upDownJoystickSprites; }
    static const Group& PrimaryFireBtnSprites() { return instance->primaryFireBtnSprites; }
    static const Group& SecondaryFireBntSprites() { return instance->secondaryFireBntSprites; }
    static const Group& ThrottleLevelSprites() { return instance->throttleLevelSprites; }
    static const Group& GunSightCircleSprites() { return instance->gunSightCircleSprites; }
    static const Group& ZoomSprites() { return instance->zoomSprites; }
    static std::vector<Group> Everything();

    static void SetActiveSpriteGroups(const Group& sprites, bool active);
    static void SetActiveSpriteGroups(const std::vector<Group>& groups, bool active);

    void WhenWoken() override;
    void BeforeFirstFrame() override { SetActiveSpriteGroups(gunSightCircleSprites, false); }  // until the player's vehicle appears

private:
    void OnMainTankAppeared();
};
