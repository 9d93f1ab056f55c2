#pragma once

#include "engine/objects/Component.h"

class TextMesh;

// Shows the fuel in whole cans: "7 / 10".
class FuelLabel : public Component {
public:
    void WhenWoken() override;

private:
    void Refresh();

    Ref<TextMesh> label;  // on its own object
};
