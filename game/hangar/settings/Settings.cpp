#include "game/hangar/settings/Settings.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/input/RawInput.h"
#include "engine/widgets/ScrollBar.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/layout/Layout.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/ServerChooser.h"
#include "game/hud/voice/VoiceSwitcher.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/AvatarOption.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/lots/Checkout.h"
#include "game/social/accounts/LinkAccountPage.h"
#include "game/social/clans/ClansManager.h"
#include "game/sound/MusicBox.h"
#include "game/world/quality/QualityManager.h"

SCENE_CLASS(Settings, HangarPage, tabs, pages, objectsOnlyForHandheldDevices, lblLanguage, lblPlayerId, musicVolumeScrollbar,
            soundVolumeScrollbar, nickSprite2dUiTextInput, nickChangePrice, btnChooseServer, btnAccountManagement, avatarAndFlagBtnGroup,
            graphicsOptionsBtnGroup, invert, fireOnDoubleTap, hideMyFlag, voiceDisabled, pushForDailyBonus, pushForUpgrade, pushForFuel,
            sliderControl, reverseControls, activatedTurretCenterButton, controlOptionBtnGroup, calibrateBtn, verticalLayout, Submit,
            Cancel, SubmitForAdvancedInput, NextLanguage, PreviousLanguage, OnTabChanged, OnClick, OnChooseServerClicked)

using Language = Localizer::LocalizationLanguage;

namespace {
void ShowIfThere(const Ref<SceneObject>& object, bool shown) {
    if (object) object->Active(shown);
}

// While the player steers by tilting the phone, the screen must not rotate.
void UpdateScreenRotation() {
    MiscTools::SetScreenAutoOrientation(ProfileInfo::controlOption != int(DeviceSettings::ControlOption::gyroscope));
}

bool CanSwapControls() {
    return GameData::IsGame(Game::Drovane);
}

// Shows the toggle only in languages that have recordings.
Task<> OfferVoice(Ref<ToggleButton> toggle) {
    const bool available = co_await VoiceSwitcher::AvailabilityChecking();
    if (toggle) toggle->object.Active(available);
}

// A toggle and the value that it stands for.
struct Choice {
    const Ref<ToggleButton>& toggle;
    bool& value;
};
std::vector<Choice> ProfileChoices(const Settings& page) {
    return {{page.invert, ProfileInfo::isInvert},
            {page.fireOnDoubleTap, ProfileInfo::isFireOnDoubleTap},
            {page.hideMyFlag, ProfileInfo::isHideMyFlag},
            {page.voiceDisabled, ProfileInfo::isVoiceDisabled},
            {page.sliderControl, ProfileInfo::isSliderControl},
            {page.pushForDailyBonus, ProfileInfo::isPushForDailyBonus},
            {page.pushForUpgrade, ProfileInfo::isPushForUpgrade},
            {page.pushForFuel, ProfileInfo::isPushForFuel}};
}
}

void Settings::Create() {
    Instance = this;
    if (!GameData::ServerDataReceived()) return;  // the hangar then returns to the loading scene
    Dispatcher::Subscribe(EventId::SettingsSubmited, this, &Settings::OnSubmitted);
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, [this] { OfferVoice(voiceDisabled); });

    ShowIfThere(btnChooseServer, Http::Manager::GetAvailableServers().size() > 1);
    nickSprite2dUiTextInput->maxLength = MAX_NAME_LENGTH;
    musicVolumeScrollbar->OnScroll += {this, [this] { DeviceSettings::MusicVolume(musicVolumeScrollbar->Value()); }};
    soundVolumeScrollbar->OnScroll += {this, [this] { DeviceSettings::SoundVolume(soundVolumeScrollbar->Value()); }};
    if (controlOptionBtnGroup) controlOptionBtnGroup->OnChange += {this, &Settings::ShowCalibration};
}

// A new name may be confirmed late. A player who is already on another page then stays there.
void Settings::OnSubmitted() {
    if (const std::string page = GUIPager::ActivePageName(); page == "Settings" || page == "AdvancedInputSettings")
        GUIPager::SetActivePage("MainMenu");
}

void Settings::Init() {
    for (const auto& object : objectsOnlyForHandheldDevices) object->Active(Device::Handheld());
    if (!Device::Handheld()) ProfileInfo::controlOption = int(DeviceSettings::ControlOption::joystick);
    if (controlOptionBtnGroup) controlOptionBtnGroup->SelectedIndex(ProfileInfo::controlOption);
    ShowCalibration();

    OfferGraphicsLevels();
    if (!CanSwapControls()) Preferences::SetInt("SwapControls", 0);
    graphicsOptionsBtnGroup->SelectedIndex(int(DeviceSettings::GraphicsLevel()));
    DeviceSettings::SetQuality();

    if (!GameData::countryFlagsIsOn) {
        hideMyFlag->object.Active(false);
        avatarAndFlagBtnGroup->object.Active(false);
        ProfileInfo::avatarOption = int(AvatarOption::showOnlyAvatars);
    }
    ProfileChanged();
    UpdateScreenRotation();
}

// Phones lack the best of the five levels, and computers the worst. On computers, the other buttons move up once to close the gap.
void Settings::OfferGraphicsLevels() {
    const auto& buttons = graphicsOptionsBtnGroup->buttons;
    if (buttons.size() <= 4) return;
    const bool isStrong = Device::DeviceKind() == Device::Kind::Desktop || Device::DeviceKind() == Device::Kind::Console;
    if (isStrong && buttons[0]->object.Active())
        for (size_t i = buttons.size(); --i > 0;) buttons[i]->object.pose.position = buttons[i - 1]->object.pose.position;
    buttons[0]->object.Active(!isStrong);
    buttons[4]->object.Active(isStrong);
    if (verticalLayout) verticalLayout->Align();
}

void Settings::ShowCalibration() {
    ShowIfThere(calibrateBtn,
                controlOptionBtnGroup && controlOptionBtnGroup->SelectedIndex() == int(DeviceSettings::ControlOption::gyroscope));
}

void Settings::Show() {
    const auto tab = GUIPager::ActivePage()->WindowData.GetValue("Tab");
    if (const auto* wanted = std::any_cast<Tab>(&tab)) SetTab(*wanted);
}

void Settings::SetTab(Tab tab) {
    tabs->SelectedIndex(int(tab));
}

void Settings::OnTabChanged() {
    for (size_t i = 0; i < pages.size(); ++i) pages[i]->Active(int(i) == tabs->SelectedIndex());
    isCalibrating = tabs->SelectedIndex() == int(Tab::Hyroscope);
}

void Settings::ProfileChanged() {
    // 1. The language, which changes at once.
    if (ProfileInfo::languageIndex < 0 || ProfileInfo::languageIndex >= int(EnumEntries(Language{}).size())) {
        DT::LogError("Wrong languageIndex <{0}> was received from server! Set Language To English!", ProfileInfo::languageIndex);
        ChooseLanguage(int(Language::English));
    } else
        ChooseLanguage(ProfileInfo::languageIndex);

    // 2. Settings stored on this device.
    DeviceSettings::LoadVolumes();
    musicVolumeScrollbar->Value(DeviceSettings::MusicVolume());
    soundVolumeScrollbar->Value(DeviceSettings::SoundVolume());
    if (activatedTurretCenterButton) activatedTurretCenterButton->IsOn(Preferences::GetInt("TurretButtonActive", 1) != 0);
    if (reverseControls) reverseControls->object.Active(CanSwapControls());
    if (reverseControls && CanSwapControls()) reverseControls->IsOn(Preferences::GetInt("SwapControls") != 0);

    // 3. Settings stored in the profile.
    for (const auto& [toggle, value] : ProfileChoices(*this))
        if (toggle) toggle->IsOn(value);
    avatarAndFlagBtnGroup->SelectedIndex(ProfileInfo::avatarOption);
    OfferVoice(voiceDisabled);
    ShowProfile();
}

void Settings::ShowProfile() {
    nickSprite2dUiTextInput->text = ProfileInfo::PlayerName();
    const bool costs = ProfileInfo::nickEntered && ProfileInfo::IsAny(GameData::changeNickPrice);
    nickChangePrice->object.Active(costs);
    if (costs) nickChangePrice->Price(*GameData::changeNickPrice);

    if (lblPlayerId)
        lblPlayerId->text = Format("{0}{1} v{2}", ProfileInfo::profileId > 0 ? "#" + std::to_string(ProfileInfo::profileId) + " " : "",
                                   ToString(Http::Manager::Region()), GameData::GetBundleVersion());
    ShowIfThere(btnAccountManagement, ProfileInfo::Level() >= GameData::accountManagementMinLevel);
}

void Settings::NextLanguage() {
    StepLanguage(1);
}

void Settings::PreviousLanguage() {
    StepLanguage(-1);
}

// Cycles through the languages. Index 0 isn't one of them: it stands for the device's language.
void Settings::StepLanguage(int step) {
    const int count = int(EnumEntries(Language{}).size()) - 1;
    ChooseLanguage((int(Localizer::Language()) - 1 + step + count) % count + 1);
}

void Settings::ChooseLanguage(int index) {
    languageIndex = index;
    lblLanguage->text = Localizer::OwnName(index == 0 ? Localizer::GetDefaultLanguage() : static_cast<Language>(index));
    Localizer::Language(static_cast<Language>(index));
}

void Settings::Submit() {
    if (isCalibrating) {
        ProfileInfo::initialAcceleration = RawInput::Acceleration();
        return SetTab(Tab::Configuration);
    }
    SaveParams();
    const std::string name = nickSprite2dUiTextInput->text;
    if (name == ProfileInfo::PlayerName()) return ApplySettings();
    SetNickName(name, {this, [this] { ApplySettings(/*isRenamed=*/true); }});
}

void Settings::Cancel() {
    ResetSettings();
    GUIPager::Back();
}

void Settings::SubmitForAdvancedInput() {
    SaveParams();
    ApplySettings();
}

void Settings::SaveParams() {
    if (activatedTurretCenterButton) Preferences::SetInt("TurretButtonActive", activatedTurretCenterButton->IsOn());
    if (reverseControls && CanSwapControls()) Preferences::SetInt("SwapControls", reverseControls->IsOn());
    DeviceSettings::StoreVolumes();
    Preferences::SetInt("GraphicsLevel", graphicsOptionsBtnGroup->SelectedIndex());
    Preferences::Flush();

    for (const auto& [toggle, value] : ProfileChoices(*this))
        if (toggle) value = toggle->IsOn();
    ProfileInfo::languageIndex = languageIndex;
    ProfileInfo::avatarOption = avatarAndFlagBtnGroup->SelectedIndex();
    if (controlOptionBtnGroup && Device::Handheld()) ProfileInfo::controlOption = controlOptionBtnGroup->SelectedIndex();
}

static void LogNicknameChanging(GAEvent::Action result) {
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                         .SetParameter(GAEvent::Category::NicknameChanging)
                                         .SetParameter(result)
                                         .SetPlayerLevelLabel()
                                         .SetValue(ProfileInfo::Gold()));
}

void Settings::ApplySettings(bool isRenamed) {
    // For analytics, this page is the window in which players change their name. Without a new name, it counts as closed.
    LogNicknameChanging(isRenamed ? GAEvent::Action::Succeed : GAEvent::Action::ClosedWindow);
    DeviceSettings::SetQuality();
    UpdateScreenRotation();
    ProfileInfo::SaveToServer();
    Dispatcher::Send(EventId::SettingsSubmited);
}

void Settings::SetNickName(const std::string& newName, const Handler<>& success, const Handler<>& failure) {
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    const auto named = [success] {
        BravikSplashScreen::SetActiveWaitingIndicator(false);
        success();
    };
    const auto refused = [this, failure](const Http::Response& response) {
        BravikSplashScreen::SetActiveWaitingIndicator(false);
        // This error may also mean a lost response. The player then has the new name, and must see that before paying for another.
        if (response.ServerError == Http::Error::InternalServerError) ProfileInfo::FetchProfile();
        NameRefused(response);
        failure();
    };
    Http::Manager::ChangeNickName(newName, {this, named}, {this, refused});
}

void Settings::NameRefused(const Http::Response& response) {
    DT::Log("Change nick error: {0}", response.ServerError);
    nickSprite2dUiTextInput->text = ProfileInfo::PlayerName();

    if (response.ServerError == Http::Error::ShopNotEnoughMoney) {
        MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("lblNotEnoughGoldForNick"),
                         {this, [] { Bank::GoToBank(ProfileInfo::PriceCurrency::Gold); }});
        LogNicknameChanging(GAEvent::Action::NotEnoughMoney);
    } else if (response.ServerError == Http::Error::InternalInvalidNickname) {
        MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("lblBadNickName"));
        if (IsActive()) SetTab(Tab::Main);
    } else if (response.ServerError != Http::Error::PlayerEulaNotAccepted) {  // the terms have a page of their own
        MessageBox::Show(MessageBox::Type::Info, Http::Manager::LocalizeServerErrCode(response.ServerError));
    }
}

void Settings::OnClick(Ref<ClickableItem> button) {
    const std::string& name = button->object.name;
    if (name == "btnOpenAdvancedInputSettings") GUIPager::SetActivePage("AdvancedInputSettings");
    if (name == "btnOpenLinkAccountPage") LinkAccountPage::OpenPageStatic();
    if (name == "btnAccountManagement") ClansManager::OpenAccountManagementWebPageStatic();
}

void Settings::OnChooseServerClicked() {
    Bravik::Loading::ServerChooser::ClearChoose();
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("msgServerChooseReseted"));
}
