#pragma once

#include "engine/objects/Component.h"
#include "game/gui/lists/IItem.h"
#include "game/link/catalogue/BankKits.h"

class ClickableItem;
class SpriteFromRes;
class TextMesh;

namespace BankKits {
// A kit's card in the bank. It shows how much longer the kit is offered, disappears when that time is over, and leads to the kit's page.
class KitBehaviour : public Component, public IItem {
public:
    static constexpr const char* PARAM_KIT = "Kit";  // window data of that page: the Shared<NewbieKit>

    Ref<TextMesh> lblTimeRemains;
    Ref<ClickableItem> btnShowDetails;
    Ref<SpriteFromRes> sprFromRes;  // the vehicle kit's picture
    Shared<BankKits::NewbieKit> NewbieKit;
    Event<Ref<IItem>> OnSelfDestruction;  // raised once: when the offer ends, or when the card is destroyed before that

    // Shows the kit's own vehicle if the edition has a picture with its name, as Drovane has. Otherwise the present picture stays.
    static void ShowVehicle(const VehicleKit& kit, const Ref<SpriteFromRes>& picture);

    Vec2 GetSize() const override;
    void Initialize(const std::vector<std::any>& parameters) override;  // a Shared<NewbieKit>
    std::string GetUniqId() const override { return NewbieKit ? NewbieKit->ID : ""; }
    Ref<SceneObject> MainTransform() const override { return &object; }

    void WhenWoken() override;
    void WhenEnabled() override { ShowTimeLeft(); }
    void WhenDestroyed() override { DestroySteps(); }

private:
    void OnTimerTick();
    void ShowTimeLeft();
    void OnClick();
    void OnKitEnd();
    void DestroySteps();

    bool destroyStepsDone = false;
};

// These two accept only kits of their own kind.
class GoldKitBehaviour : public KitBehaviour {
public:
    Ref<TextMesh> lblDisplayedAmount;  // all the gold that the kit gives; optional

    void Initialize(const std::vector<std::any>& parameters) override;
};

class VehicleKitBehaviour : public KitBehaviour {
public:
    void Initialize(const std::vector<std::any>& parameters) override;
};
}
