#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/hangar/armory/ModuleType.h"

class BaseSprite;
class ClickableItem;
class LabelLocalizationAgent;
class PriceRenderer;
class ProgressBar;
class StateActiveChangeNotifier;
class TextMesh;
struct VehicleUpgrades;

// Tells about the module that is selected in the armory, and offers one of three: to buy its next level, to hasten its delivery,
// or nothing, because it is as good as it gets.
class HangarModuleWindow : public Component {
public:
    static inline Ref<HangarModuleWindow> Instance;

    Ref<StateActiveChangeNotifier> wrapper;
    Ref<BaseSprite> sprPicture;
    Ref<TextMesh> lblTitle, lblDescription;  // may be missing
    Ref<TextMesh> lblLevel;                  // the level that is offered, through its LabelLocalizationAgent
    Ref<TextMesh> btnDeliveryTimeRemaining;
    Ref<SceneObject> buyingBox, btnBuy, deliverBox, btnDeliver, btnDeliverFree, btnInstalled;
    Ref<PriceRenderer> btnBuyPriceRenderer, btnDeliverPriceRenderer;
    Ref<ProgressBar> deliverProgressBar;
    std::vector<Ref<SceneObject>> objectsToHideWhenBtnDeliveryForAdsViewingShown;

    Ref<LabelLocalizationAgent> LevelLabelAgent() const;
    const Ref<SceneObject>& BtnBuy() const { return btnBuy; }

    void UpdateElements();
    void LockButtons(bool locked);            // while a purchase is under way
    void OnClick(Ref<ClickableItem> button);  // by its name

    void WhenWoken() override;

private:
    void OnTimerTick();
    void ShowAction(const VehicleUpgrades& upgrades, ModuleType type);
    void ShowModule(const VehicleUpgrades& upgrades, ModuleType type);

    bool areButtonsLocked = false;
};
