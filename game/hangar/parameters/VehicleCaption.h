#pragma once

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;

// Says whose parameters the bars below it show: name, type and group of the vehicle in view.
class VehicleCaption : public Component {
public:
    Ref<TextMesh> lblName, lblType;
    Ref<BaseSprite> typeIcon;

    void WhenWoken() override;
    void WhenEnabled() override { Refresh(); }

private:
    void Refresh();
};
