#include "game/social/accounts/GameAccount.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/widgets/TextInput.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/tweens/TweenBase.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/social/accounts/LinkAccountPage.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(GameAccount, Component, header_gameNameColor, header_textColor, btnLogin, btnRegister, btnPassRecovery, email, password,
            lblGameAccountTitle, emailTween, passTween, OnLoginClick, OnRegisterClick, OnPassRecoveryClick, Close)

namespace {
bool IsFilledOrShakes(const TextInput& field, const Ref<TweenBase>& shake) {
    const std::string& text = field.text;
    if (text.empty() && shake) shake->Play();
    return !text.empty();
}

void TellRefusal(const Http::Response& response) {
    MessageBox::Show(MessageBox::Type::Info, Http::Manager::LocalizeServerErrCode(response.ServerError));
}

// Unless the player has already left the page.
void OpenMainMenu() {
    if (GUIPager::ActivePageName() == "GameAccount") GUIPager::SetActivePage("MainMenu");
}

// Like the token, the device's id would let anybody impersonate this installation.
std::string WithoutCredentials(const Http::Response& response) {
    Json answer = response.Data() ? *response.Data() : Json::object();
    if (answer.contains("device")) answer["device"] = "***";
    return WithoutTokens(std::move(answer));
}
}

void GameAccount::WhenWoken() {
    OnLanguageChange();
    Dispatcher::Subscribe(EventId::PageChanged, this, &GameAccount::OnWindowOpen);
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &GameAccount::OnLanguageChange);
    for (const auto& button : {btnLogin, btnRegister, btnPassRecovery}) button->Activated(true);
}

void GameAccount::OnLanguageChange() {
    using HelpTools::ToSprite2dColorFormatString;
    if (!Localizer::Loaded()) return;
    lblGameAccountTitle->text = Localizer::GetText(
        "lblGameAccountTitle",
        {ToSprite2dColorFormatString(header_gameNameColor), Device::ProductName(), ToSprite2dColorFormatString(header_textColor)});
}

void GameAccount::OnWindowOpen() {
    if (GUIPager::ActivePageName() == "GameAccount" && !ProfileInfo::PlayerEmail().empty()) email->text = ProfileInfo::PlayerEmail();
}

void GameAccount::Close() {
    LinkAccountPage::OpenPageStatic();
}

// ---- Logging in

void GameAccount::OnLoginClick() {
    const bool hasEmail = IsFilledOrShakes(*email, emailTween), hasPassword = IsFilledOrShakes(*password, passTween);
    if (!hasEmail || !hasPassword || std::exchange(isAsking, true)) return;
    // Every request names the player's social network login, which would lead back to that login's profile. So the game logs out there
    // first, except inside a network's own page, where it can't.
    if (!SocialSettings::IsWebPlatform()) SocialSettings::GetSocialService().Logout();
    Http::Manager::Login(email->text, password->text, {this, &GameAccount::OnLoginAnswer});
}

void GameAccount::OnLoginAnswer(bool success, const Http::Response& response) {
    isAsking = false;
    if (!success) return TellRefusal(response);
    password->text = "";
    if (const Json* profile = response.Prefs.Value("profile"); profile && ProfileInfo::LoadProfile(*profile)) return OpenMainMenu();

    const std::string answer = WithoutCredentials(response);
    DT::LogError("Can't load profile! result: {0}", answer);
    Http::Manager::ReportStats("Login", "loadFailed", {{"response", answer}});
}

// ---- Registering

void GameAccount::OnRegisterClick() {
    if (!IsFilledOrShakes(*email, emailTween) || std::exchange(isAsking, true)) return;
    Http::Manager::Register(email->text, {this, &GameAccount::OnRegisterAnswer});
}

void GameAccount::OnRegisterAnswer(bool success, const Http::Response& response) {
    isAsking = false;
    if (!success) return TellRefusal(response);
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("successfulRegistrationMessage"), &OpenMainMenu);
}

void GameAccount::OnPassRecoveryClick() {
    Http::Manager::OpenURL(Http::Manager::ROUTE_RESETPASSWORD);
}
