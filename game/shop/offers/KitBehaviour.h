#pragma once

#include "engine/objects/Component.h"
#include "game/gui/lists/IItem.h"
#include "game/shop/bank/BankKits.h"

class ClickableItem;
class SpriteFromRes;
class TextMesh;

namespace BankKits {
// A kit's card in the bank. It counts down the time for which the kit is offered, goes at its end, and leads to the kit's page.
class KitBehaviour : public Component, public IItem {
public:
    static constexpr const char* PARAM_KIT = "Kit";  // window data of that page: the Shared<NewbieKit>

    Ref<TextMesh> lblTimeRemains;
    Ref<ClickableItem> btnShowDetails;
    Ref<SpriteFromRes> sprFromRes;  // the vehicle kit's picture
    Shared<BankKits::NewbieKit> NewbieKit;
    Event<Ref<IItem>> OnSelfDestruction;  // raised once: at the offer's end, or when the card is destroyed earlier

    // Only Drovane shows the kit's very vehicle. One without a picture of its own leaves the picture that is there.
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

// These two take only kits of their kind.
class GoldKitBehaviour : public KitBehaviour {
public:
    Ref<TextMesh> lblDisplayedAmount;  // may be missing

    void Initialize(const std::vector<std::any>& parameters) override;
};

class VehicleKitBehaviour : public KitBehaviour {
public:
    void Initialize(const std::vector<std::any>& parameters) override;
};
}
