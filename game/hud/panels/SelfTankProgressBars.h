#pragma once

#include "engine/objects/Component.h"

class ProgressBar;
class TextMesh;
class VehicleController;

// The armour of the player's vehicle, and how far its gun has reloaded.
class SelfTankProgressBars : public Component {
public:
    Ref<ProgressBar> armorProgressBar, weaponReloadProgressBar;
    Ref<TextMesh> lblArmor;

    void EachFrame() override;

protected:
    virtual void ShowReloading(VehicleController& vehicle);

private:
    int shownArmor = -1, shownMaxArmor = -1;
};
