#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "game/gui/pages/IQueueablePage.h"

class BaseSprite;
class ClickableItem;
class TextMesh;

// Hands out what each new level brings, on a screen each for gold, silver and fuel. Before that comes the gold that a bought kit pays
// each day. It goes from screen to screen until nothing is left.
class LevelUpAward : public Component, public IQueueablePage {
public:
    INNER_ENUM(Award, GoldKit, Gold, Silver, Fuel)
    static constexpr const char* PAGE = "LevelUpAward";

    Ref<BaseSprite> sprCurrency, sprFuel;
    Ref<TextMesh> levelUpAwardValue, lblHeader;
    Ref<SceneObject> badge;  // of the new level; may be missing, and so may its number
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
    int amount = 0;      // on this screen
    float counting = 0;  // seconds until the figure has counted up to it
    bool isSaving = false;
    bool hasGoldKitFailed = false;  // the kit then waits for the next visit to the hangar
};
