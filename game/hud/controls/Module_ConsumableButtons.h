#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

class BattleConsumableButton;

// The buttons for the consumables that the player has taken into battle. There is one layout for touch and one for the keyboard.
class Module_ConsumableButtons : public InterfaceModuleBase {
public:
    using ButtonList = std::vector<Ref<BattleConsumableButton>>;

    ButtonList buttonsForTouchInterface, buttonsForPCInterface;
    ButtonList superWeaponsButtonsForTouchInterface, superWeaponsButtonsForPCInterface;  // may be empty
    std::vector<Ref<SceneObject>> objectsForTouchInterface, objectsForPCInterface;

    const ButtonList& Buttons() const;
    const ButtonList& SuperWeaponsButtons() const;

    void WhenWoken() override;

private:
    void OnMainTankAppeared();
};
