#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "game/gui/pages/HangarPage.h"
#include "rules/GameRules.h"

class ClickableItem;
class PriceRenderer;
class ScrollBar;
class TextInput;
class TextMesh;
class ToggleButton;
class ToggleButtonGroup;
class VerticalLayout;
namespace Http {
class Response;
}

// The settings page. Volumes and language change at once, everything else with OK.
class Settings : public HangarPage {
public:
    // The tab Hyroscope calibrates steering by tilt: the player holds the phone level and confirms.
    INNER_ENUM(Tab, Main, Configuration, Notifications, Graphics, Hyroscope)
    static constexpr int MAX_NAME_LENGTH = GameRules::longestNickname;

    static inline Ref<Settings> Instance;  // set while the hangar is open

    // What the page shows. The scene may leave out whatever is optional.
    Ref<ToggleButtonGroup> tabs;
    std::vector<Ref<SceneObject>> pages;  // one for each tab
    std::vector<Ref<SceneObject>> objectsOnlyForHandheldDevices;
    Ref<TextMesh> lblLanguage;
    Ref<TextMesh> lblPlayerId;  // optional
    Ref<ScrollBar> musicVolumeScrollbar, soundVolumeScrollbar;
    Ref<TextInput> nickSprite2dUiTextInput;
    Ref<PriceRenderer> nickChangePrice;
    Ref<SceneObject> btnChooseServer;
    Ref<SceneObject> btnAccountManagement;  // optional
    Ref<ToggleButtonGroup> avatarAndFlagBtnGroup, graphicsOptionsBtnGroup;
    Ref<ToggleButton> invert, fireOnDoubleTap, hideMyFlag, voiceDisabled, pushForDailyBonus, pushForUpgrade, pushForFuel;
    Ref<ToggleButton> sliderControl, reverseControls, activatedTurretCenterButton;  // optional
    Ref<ToggleButtonGroup> controlOptionBtnGroup;                                   // optional, like the next ones
    Ref<SceneObject> calibrateBtn;
    Ref<VerticalLayout> verticalLayout;  // of the graphics buttons

    // Called by the page's buttons.
    void Submit();
    void Cancel();
    void SubmitForAdvancedInput();  // spare: buttons call the one of AdvancedSettingsUserInput
    void NextLanguage();
    void PreviousLanguage();
    void OnTabChanged();
    void OnClick(Ref<ClickableItem> button);
    void OnChooseServerClicked();

    void ResetSettings() { Init(); }  // discards unconfirmed changes
    void SetNickName(const std::string& newName, const Handler<>& success, const Handler<>& failure = {});

protected:
    void Create() override;
    void Init() override;
    void Show() override;
    void ProfileChanged() override;

private:
    void OnSubmitted();
    void SetTab(Tab tab);
    void StepLanguage(int step);
    void ChooseLanguage(int index);
    void OfferGraphicsLevels();
    void ShowCalibration();
    void ShowProfile();
    void SaveParams();
    void ApplySettings(bool isRenamed = false);
    void NameRefused(const Http::Response& response);

    int languageIndex = 0;  // of the language chosen on the page
    bool isCalibrating = false;
};
