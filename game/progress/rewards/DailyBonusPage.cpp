#include "game/progress/rewards/DailyBonusPage.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/IActivated.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/progress/rewards/GameDataRewards.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(DailyBonusPage, HangarPage, factory, header, header_firstStringColor, header_playEverydayColor, header_gameNameColor,
            header_toGetBonusColor, toggleButtonsActivator, OnTakeBonusClick, OnClick)

void DailyBonusPage::OpenOrUpdate() {
    if (!Instance || !GameData::dailyBonusInfos) return;
    if (GUIPager::ActivePageName() == PAGE)
        Instance->ShowToday();
    else if (!GUIPager::QueueContainsPage(PAGE))
        GUIPager::EnqueuePage(PAGE, {.AddToHistory = false});
}

void DailyBonusPage::Show() {
    const auto code = [](Colour colour) { return HelpTools::ToSprite2dColorFormatString(colour); };
    if (header)
        header->text =
            Localizer::GetText("lblBonusText", {code(header_firstStringColor), code(header_playEverydayColor), code(header_gameNameColor),
                                                Device::ProductName(), code(header_toGetBonusColor)});
    ShowToday();
    factory->ScrollToItem(ProfileInfo::dailyBonusDay - 1);
}

// A new day may begin while the page is open.
void DailyBonusPage::ProfileChanged() {
    if (IsActive()) ShowToday();
}

void DailyBonusPage::ShowToday() {
    factory->CreateAll(*GameData::dailyBonusInfos, Factory::Refill);
    if (toggleButtonsActivator) toggleButtonsActivator->Activated(ProfileInfo::dailyBonusIsAvailable);
}

void DailyBonusPage::OnClick(Ref<ClickableItem> button) {
    if (button->object.name == "btnOpenDailyBonusPage") OpenOrUpdate();
    if (button->object.name == "btnOk") GUIPager::Back();
}

void DailyBonusPage::OnTakeBonusClick(Ref<ClickableItem> button) {
    if (btnPressed) return;
    btnPressed = button->object.Get<ActivatedUpDownButton>();
    btnPressed->Activated(false);
    try {
        const auto request = Http::Manager::CreateRequest("/player/getDailyBattleBonus");
        request->Form.Add("playerId", std::to_string(ProfileInfo::profileId));
        Http::Manager::StartAsyncRequest(request, {this, &DailyBonusPage::OnTaken}, {this, &DailyBonusPage::OnNotTaken});
    } catch (const std::exception& error) {
        Http::Manager::ReportException("DailyBonus.TakeDailyBonusBtn", error);
        EndWaiting();
        GUIPager::ToMainMenu();
    }
}

void DailyBonusPage::EndWaiting() {
    btnPressed->Activated(true);
    btnPressed = {};
}

void DailyBonusPage::OnTaken() {
    EndWaiting();
    GUIPager::ToMainMenu();
    AudioDispatcher::PlayClip(HangarVisit::current->buyingSound);
    Dispatcher::Send(EventId::DailyBonusTaken, EventInfo_I(ProfileInfo::dailyBonusDay));
}

void DailyBonusPage::OnNotTaken(const Http::Response& answer) {
    EndWaiting();
    hasFailed = true;
    GUIPager::ToMainMenu();
    TellFailure(answer);
    DT::LogError("Failed to obtain daily bonus");
}
