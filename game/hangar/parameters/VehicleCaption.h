#pragma once

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

// The name, type and group of the vehicle whose parameters the bars below show.
class VehicleCaption : public Component {
public:
    Ref<TextMesh> lblName, lblType;
    Ref<BaseSprite> typeIcon;

    void WhenWoken() override;
    void WhenEnabled() override { Refresh(); }

private:
    void Refresh();
};
