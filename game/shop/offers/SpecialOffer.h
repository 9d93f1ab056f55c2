#pragma once

#include "engine/objects/Component.h"
#include "game/gui/lists/IItem.h"

class TextMesh;

// Makes the card of any shop a special offer: it tells the time left, and goes when the sale ends. It is added to the card's
// object, and passes on to the card's own IItem what a list asks of it.
class SpecialOffer : public Component, public IItem {
public:
    Ref<TextMesh> lblRemains;

    static bool SpecialOfferIsActive();  // the sale hasn't ended

    Vec2 GetSize() const override { return baseItem->GetSize(); }
    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() const override { return baseItem->GetUniqId(); }
    Ref<SceneObject> MainTransform() const override { return baseItem->MainTransform(); }
    void UpdateElements() override;  // the time left alone

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void OffersEndTimeHandler();

    Ref<IItem> baseItem;
};
