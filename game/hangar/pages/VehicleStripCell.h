#pragma once

#include "engine/objects/Shared.h"
#include "game/gui/lists/FactoryClickableItem.h"
#include "game/gui/lists/IItem.h"
#include "game/hangar/armory/VehicleInfo.h"

class ActivationScript;
class BaseSprite;
class SlicedSprite;
class TextMesh;

// A vehicle in the strip: its picture and name, and what it takes to get it.
class VehicleStripCell : public FactoryClickableItem, public IItem {
public:
    Ref<SlicedSprite> back;
    Ref<BaseSprite> picture;
    Ref<TextMesh> lblName, lblCondition;
    Ref<ActivationScript> looks;  // 0: owned, 1: installed, 2: not owned

    void OnClick();

    Vec2 GetSize() override;
    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() override;
    Ref<SceneObject> MainTransform() override { return &object; }

private:
    Shared<VehicleInfo> vehicle;
};
