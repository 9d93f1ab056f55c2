#pragma once

#include "engine/input/CustomController.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/ClickableItem.h"
#include "game/foundation/events/EventInfo.h"
#include "game/vehicles/weapons/GunShellInfo.h"

// A button on the screen that fires one kind of projectile: while a finger rests on it, the same button of the touch
// controller is down. Each edition has its own looks.
class FireButtonBase : public Component {
public:
    Ref<ClickableItem> fireButton;
    Ref<BaseSprite> sprFireButton;
    GunShellInfo::ShellType shellType{};
    float areaScalingQualifier = 0.07f;

    bool IsReloading() const { return isReloading; }
    void IsReloading(bool value) { isReloading = value; }
    void SimulateReloading() { isReloading = true; }  // the own vehicle has fired

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void OnReloaded(EventId id, EventInfo* info);
    void InputMap_InputSourceUpdateEvent();
    void Press(bool pressed);

    bool isReloading = false;
    Ref<CustomController> touchController;
};
