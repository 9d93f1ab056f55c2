#include "game/hangar/settings/EnterNickName.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/widgets/TextInput.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/hangar/settings/Settings.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"

SCENE_CLASS(EnterNickName, HangarPage, thisUiItem, nickChangePrice, nickChangeCurrencySprite, priceWrapper, Submit, EnterNickLater)

void EnterNickName::Init() {
    thisUiItem->maxLength = Settings::MAX_NAME_LENGTH;
}

void EnterNickName::ProfileChanged() {
    if (GUIPager::ActivePageName() == PAGE && ProfileInfo::nickEntered) GUIPager::SetActivePage("MainMenu");
}

void EnterNickName::PopUpNicknameWindow() {
    if (ProfileInfo::nickRejected || ProfileInfo::nickEntered || ProfileInfo::TutorialIndex() != int(Tutorials::enterName)) return;

    const auto& price = GameData::changeNickPrice;
    if (priceWrapper) priceWrapper->Active(price.has_value());
    nickChangePrice->text = price ? price->LocalizedValue() : "";
    if (price) nickChangeCurrencySprite->picture = price->SpriteName();
    GUIPager::SetActivePage(PAGE);
}

void EnterNickName::Submit() {
    if (std::exchange(isWaitingServerAnswer, true)) return;
    const std::string name = thisUiItem->text;  // not its label's text, which includes the cursor
    Http::Manager::ReportStats("enterNicknamePage", "submitNewNickname", {{"nickname", name}});
    Settings::Instance->SetNickName(name, {this, &EnterNickName::OnSettled}, /*failure=*/{this, [this] { isWaitingServerAnswer = false; }});
}

void EnterNickName::EnterNickLater() {
    if (std::exchange(isWaitingServerAnswer, true)) return;
    Http::Manager::RejectNickName({this, [this](bool hasSucceeded, const Http::Response& response) {
                                       if (hasSucceeded) return OnSettled();
                                       constexpr const char* action = "EnterNickName.EnterNickLater";
                                       Http::Manager::ReportException(action, std::runtime_error(action));
                                       TellFailure(response);
                                       isWaitingServerAnswer = false;
                                   }});
}

// Called when the player has entered a name or put it off. Both end EnterNameTutorial, which waits for the event sent here.
// ProfileChanged may already have closed this page, and another one may be open.
void EnterNickName::OnSettled() {
    isWaitingServerAnswer = false;
    if (GUIPager::ActivePageName() == PAGE) GUIPager::SetActivePage("MainMenu");
    Dispatcher::Send(EventId::NickNameManuallyChanged);
}
