#pragma once

#include "engine/objects/Component.h"
#include "game/gui/lists/IItem.h"

class TextMesh;

// Turns the card of any shop into a special offer: it shows the remaining time, and removes the card when the sale ends. It is added to the
// card's object, and forwards the list's calls to the card's own IItem.
class SpecialOffer : public Component, public IItem {
public:
    Ref<TextMesh> lblRemains;

    static bool SpecialOfferIsActive();  // whether the sale is still on

    Vec2 GetSize() const override { return baseItem->GetSize(); }
    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() const override { return baseItem->GetUniqId(); }
    Ref<SceneObject> MainTransform() const override { return baseItem->MainTransform(); }
    void UpdateElements() override;  // only the remaining time

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void OffersEndTimeHandler();

    Ref<IItem> baseItem;
};
