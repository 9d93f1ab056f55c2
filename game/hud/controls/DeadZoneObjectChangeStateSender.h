#pragma once

#include "engine/drawing/scene/ObjectRenderer.h"
#include "game/hud/controls/IDeadZone.h"

// Sits on controls of the battle screen. While such a control is shown, touches on it don't turn the turret.
class DeadZoneObjectChangeStateSender : public Component, public IDeadZone {
public:
    Ref<ObjectRenderer> objRenderer;  // if not set, the one on its own object

    Rect GetDeadZone() const override;

    void WhenWoken() override;
    void WhenEnabled() override { Send(true); }
    void WhenDisabled() override { Send(false); }

private:
    void Send(bool shown);
};
