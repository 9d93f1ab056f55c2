#pragma once

#include "game/gui/lists/FactoryClickableItem.h"
#include "game/gui/lists/IItem.h"

class LabelLocalizationAgent;
class TextMesh;

// The first cell of the bank's tabs for gold and silver, until the player owns the vehicle that comes with a pack of gold. Its object has a
// ClickableItem and a collider.
class FreeVehicleItem : public FactoryClickableItem, public IItem {
public:
    Ref<TextMesh> lblGain;             // "+2%": the damage that the vehicle's camouflage adds
    Ref<LabelLocalizationAgent> hint;  // contains the price of the cheapest pack that comes with the vehicle

    Vec2 GetSize() const override;
    void Initialize(const std::vector<std::any>& parameters) override;  // takes no parameters
    std::string GetUniqId() const override { return object.name; }
    Ref<SceneObject> MainTransform() const override { return &object; }

    void WhenWoken() override;

private:
    void OnClick();
};
