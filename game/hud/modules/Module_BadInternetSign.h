#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

class TweenBase;

// Shown while the way to the room server is slow.
class Module_BadInternetSign : public InterfaceModuleBase {
public:
    Ref<TweenBase> tweenScript;  // none: the one on its own object, if there is one

    void WhenWoken() override;

private:
    void OnHighPingAlarm(bool isOn);
};
