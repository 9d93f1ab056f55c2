#include "game/startup/EULAInfoPage.h"

#include "engine/data/SceneClass.h"
#include "engine/device/ServerSettings.h"
#include "engine/widgets/ToggleControl.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/tutorial/hangar/TutorialsController.h"

SCENE_CLASS(EULAInfoPage, HangarPage, btnAccept, btnDecline, iAgree, lblIAgree, lblEULALink, lblRulesConfLink)

// The pages with the full terms and privacy rules, from the installation's settings. A link without an address isn't shown.
static std::string Link(const char* russian, const char* english) {
    const bool isRussian = Localizer::Language() == Localizer::LocalizationLanguage::Russian;
    return CollectionExtensions::GetValueOrDefault(ServerSettings::Current().links, isRussian ? russian : english);
}
static std::string UrlEULA() {
    return Link("urlEULARussian", "urlEULAEnglish");
}
static std::string UrlRulesConf() {
    return Link("urlRulesConfRussian", "urlRulesConfEnglish");
}

void EULAInfoPage::Create() {
    Instance = this;
}

void EULAInfoPage::Init() {
    lblEULALink->OnClick += {this, &EULAInfoPage::OnEulaClick};
    lblRulesConfLink->OnClick += {this, &EULAInfoPage::OnRulesConfClick};
    iAgree->OnToggle += {this, &EULAInfoPage::OnToggleIAgree};
    lblIAgree->OnClick += {this, &EULAInfoPage::OnIAgreeLblClick};
    btnAccept->object.Get<ClickableItem>()->OnClick += {this, &EULAInfoPage::OnBtnAcceptClick};
    btnDecline->OnClick += {this, &EULAInfoPage::OnBtnDeclineClick};
}

void EULAInfoPage::Show() {
    lblEULALink->object.Active(!UrlEULA().empty());
    lblRulesConfLink->object.Active(!UrlRulesConf().empty());
    if (isWindowActive) return;
    isWindowActive = true;
    iAgree->IsOn(false);
    btnAccept->Activated(false);
}

// A page that opens by itself may have replaced this one: a new player's name, or a battle's report. Players are asked again once they are
// back in the main menu.
void EULAInfoPage::Hide() {
    const auto askAgain = [] {
        if (!ProfileInfo::EULA) GUIPager::SetActivePage("EULAInfoPage");
    };
    GUIPager::EnqueueAction({this, askAgain});
}

// The profile may bring another language, which has its own links.
void EULAInfoPage::ProfileChanged() {
    if (!ProfileInfo::EULA) Show();
}

void EULAInfoPage::OnEulaClick() {
    HelpTools::OpenURL(UrlEULA());
}

void EULAInfoPage::OnRulesConfClick() {
    HelpTools::OpenURL(UrlRulesConf());
}

void EULAInfoPage::OnToggleIAgree() {
    btnAccept->Activated(iAgree->IsOn());
}

void EULAInfoPage::OnIAgreeLblClick() {
    Widgets::IgnoreSecondClick();  // a double click on this text must not switch the box off again
    iAgree->IsOn(!iAgree->IsOn());
}

// The answer also sets ProfileInfo::EULA.
void EULAInfoPage::OnBtnAcceptClick() {
    Http::Manager::StartAsyncRequest(Http::Manager::CreateRequest("/player/eula/accept"), {this, &EULAInfoPage::RequestSuccessed});
}

void EULAInfoPage::RequestSuccessed() {
    if (!std::exchange(isWindowActive, false)) return;  // the answer to a second tap
    GUIPager::Back();
    // The battle tutorial has waited for the player to accept. The others begin when the hangar is next opened.
    if (!ProfileInfo::IsBattleTutorialCompleted() && TutorialsController::Instance) TutorialsController::Instance->Init();
}

void EULAInfoPage::OnBtnDeclineClick() {
    HangarController::QuitGame(MessageBox::Answer::Yes);  // as if the player had been asked whether to quit
}
