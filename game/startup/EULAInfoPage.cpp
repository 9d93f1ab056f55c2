#include "game/startup/EULAInfoPage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/ToggleControl.h"
#include "game/foundation/HelpTools.h"
#include "game/gui/ActivatedUpDownButton.h"
#include "game/gui/GUIPager.h"
#include "game/hangar/HangarController.h"
#include "game/server/HttpManager.h"
#include "game/server/Localizer.h"
#include "game/server/ProfileInfo.h"

SCENE_CLASS(EULAInfoPage, HangarPage, btnAccept, btnDecline, iAgree, lblIAgree, lblEULALink, lblRulesConfLink, urlEULARussian,
            urlEULAEnglish, urlRulesConfRussain, urlRulesConfEnglish)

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

void EULAInfoPage::ProfileChanged() {
    if (!ProfileInfo::EULA) Show();
}

static bool IsRussian() {
    return Localizer::Language() == Localizer::LocalizationLanguage::Russian;
}
const std::string& EULAInfoPage::UrlEULA() const {
    return IsRussian() ? urlEULARussian : urlEULAEnglish;
}
const std::string& EULAInfoPage::UrlRulesConf() const {
    return IsRussian() ? urlRulesConfRussain : urlRulesConfEnglish;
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
    iAgree->IsOn(!iAgree->IsOn());
}

// The answer brings the profile's flag along.
void EULAInfoPage::OnBtnAcceptClick() {
    Http::Manager::StartAsyncRequest(Http::Manager::CreateRequest("/player/eula/accept"), {this, &EULAInfoPage::RequestSuccessed});
}

void EULAInfoPage::RequestSuccessed() {
    GUIPager::Back();
    isWindowActive = false;
}

void EULAInfoPage::OnBtnDeclineClick() {
    HangarController::QuitGame(MessageBox::Answer::Yes);
}
