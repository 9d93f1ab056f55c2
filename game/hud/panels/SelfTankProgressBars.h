#pragma once

#include "engine/objects/Component.h"

class ProgressBar;
class TextMesh;

// The armour of the player's own vehicle, and how far its gun is reloaded.
class SelfTankProgressBars : public Component {
public:
    Ref<ProgressBar> armorProgressBar, weaponReloadProgressBar;
    Ref<TextMesh> lblArmor;

    void EachFrame() override;

private:
    int shownArmor = -1, shownWhole = -1;
};
