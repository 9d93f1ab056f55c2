#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "game/shop/bank/BankTab.h"

class BaseSprite;
class FuelBarManager;
class TextMesh;
class UniAligner;

// The bank's tab for VIP status, shortest duration first. While a player without the status looks at it, what they would gain blinks.
class VIPBankTab : public BankTab {
public:
    static inline bool IsOnScreen = false;  // while true, the fuel bar leaves its VIP cans to this tab

    Ref<FuelBarManager> fuelBarManagerFromTopPanel;  // its VIP cans blink, like the next three
    Ref<BaseSprite> icoVipFuelBar, icoVipUserLevel;
    std::vector<Ref<SceneObject>> otherBlinkingElementsSceneObjects;
    Ref<TextMesh> lblVipTimer;  // optional, like the aligner
    Ref<UniAligner> headerAligner;
    Ref<TextMesh> lblExperienceGain, lblSilverGain;

    void CreateOrUpdateItems() override;
    void SetActive(bool on) override;

    void WhenWoken() override;
    void WhenDestroyed() override { IsOnScreen = false; }

    // Spare: nothing calls these.
    void GoToNeededOffer(const std::string& productId);  // scrolls its lot to the middle

private:
    void UpdateHeader();
    void StartBlinking();
    void StopBlinking();

    struct BlinkingSprite {
        Ref<BaseSprite> sprite;
        Colour initialColor;
    };
    std::vector<BlinkingSprite> blinkingSprites;
    std::vector<Routine> blinkingRoutines;
};
