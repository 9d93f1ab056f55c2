#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "game/gui/pages/IQueueablePage.h"

class BaseSprite;
class ClickableItem;
class TextMesh;

// Hands out what each new level brings, with one screen each for gold, silver and fuel. The daily gold of a purchased kit comes first. The
// screens follow each other until no award is left.
class LevelUpAward : public Component, public IQueueablePage {
public:
    INNER_ENUM(Award, GoldKit, Gold, Silver, Fuel)
    static constexpr const char* PAGE = "LevelUpAward";

    Ref<BaseSprite> sprCurrency, sprFuel;
    Ref<TextMesh> levelUpAwardValue, lblHeader;
    Ref<SceneObject> badge;  // for the new level; may be missing, like lblLevel
    Ref<TextMesh> lblLevel;
    Shared<AudioClip> newLevelSound;
    Ref<ClickableItem> okBtn;
    Ref<TextMesh> lblOk;

    void OnButtonClick();

    void WhenWoken() override;
    void EachFrame() override;
    void BeforeActivation() override;
    void Activated() override {}

private:
    void EnqueueWhatIsDue();
    void CheckForLevelUpPopup();  // after an award: the next one, or the main menu
    bool IsGoldKitDue() const;
    void ShowLevel(int level);
    void Setup(Award award);
    Task<> RequestAwardFromServer();
    Task<> RequestAwardForGoldKitFromServer();
    Task<bool> Claim(std::string path);

    Award currentAward = Award::Gold;
    int silverAward = 0, goldAward = 0;
    int amount = 0;      // of the award on this screen
    float counting = 0;  // seconds until the display has counted up to `amount`
    bool isSaving = false;
    bool hasGoldKitFailed = false;  // the kit then waits for the next visit to the hangar
};
