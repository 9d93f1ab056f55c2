#pragma once

#include "engine/objects/Component.h"

class Factory;

// The vehicles of the shop along the lower edge of the main menu. A tap on one leads into the shop.
class VehicleStrip : public Component {
public:
    Ref<Factory> factory;  // of VehicleStripCells

    void WhenWoken() override;

private:
    void Refresh();
};
