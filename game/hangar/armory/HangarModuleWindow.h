#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/link/catalogue/ModuleType.h"

class BaseSprite;
class ClickableItem;
class LabelLocalizationAgent;
class PriceRenderer;
class ProgressBar;
class StateActiveChangeNotifier;
class TextMesh;
struct VehicleUpgrades;

// Shows the module selected in the armory and offers what can be done with it: buy its next level, speed up its delivery, or nothing if it
// is already at the highest level.
class HangarModuleWindow : public Component {
public:
    static inline Ref<HangarModuleWindow> Instance;

    Ref<StateActiveChangeNotifier> wrapper;
    Ref<BaseSprite> sprPicture;
    Ref<TextMesh> lblTitle, lblDescription;  // optional
    Ref<TextMesh> lblLevel;                  // the level on offer, shown through its LabelLocalizationAgent
    Ref<TextMesh> btnDeliveryTimeRemaining;
    Ref<SceneObject> buyingBox, btnBuy, deliverBox, btnDeliver, btnDeliverFree, btnInstalled;
    Ref<PriceRenderer> btnBuyPriceRenderer, btnDeliverPriceRenderer;
    Ref<ProgressBar> deliverProgressBar;
    std::vector<Ref<SceneObject>> objectsToHideWhenBtnDeliveryForAdsViewingShown;

    Ref<LabelLocalizationAgent> LevelLabelAgent() const;
    const Ref<SceneObject>& BtnBuy() const { return btnBuy; }

    void UpdateElements();
    void LockButtons(bool locked);            // while a purchase is in progress
    void OnClick(Ref<ClickableItem> button);  // identifies the button by its name

    void WhenWoken() override;

private:
    void OnTimerTick();
    void ShowAction(const VehicleUpgrades& upgrades, ModuleType type);
    void ShowModule(const VehicleUpgrades& upgrades, ModuleType type);

    bool areButtonsLocked = false;
};
