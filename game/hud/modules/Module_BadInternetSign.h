#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

class TweenBase;

// Shown while the connection to the room server is slow.
class Module_BadInternetSign : public InterfaceModuleBase {
public:
    Ref<TweenBase> tweenScript;  // if not set, the one on its own object, if there is one

    void WhenWoken() override;

private:
    void OnHighPingAlarm(bool isOn);
};
