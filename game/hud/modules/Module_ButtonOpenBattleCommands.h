#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

class ActivatedUpDownButton;
class ProgressBar;
struct ChatCall;

// The button that opens the list of calls to the team. After the player's own call it is disabled, and a bar shows for how long.
class Module_ButtonOpenBattleCommands : public InterfaceModuleBase {
public:
    Ref<ActivatedUpDownButton> activationScript;
    Ref<ProgressBar> delayProgressBar;  // may be missing

    void WhenWoken() override;
    void EachFrame() override;

private:
    void OnBattleChatCommand(const ChatCall& call);
    void Counter(float seconds);

    float counter = 0;  // seconds since that call
};
