#include "game/shop/bank/Bank.h"

#include <ranges>

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/texts/Localizer.h"
#include "game/services/GameDataServices.h"
#include "game/services/store/IAPManager.h"
#include "game/shop/bank/BankTab.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/sound/VoiceEventKey.h"

SCENE_CLASS(Bank, HangarPage, tabsGroup, tabPages, lblAdsFree, buttons)

void Bank::Create() {
    Instance = this;
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &Bank::UpdateAdsFreeLabel);
    Dispatcher::Subscribe(EventId::BankInitialized, this, &Bank::OnBankInitialized);
    toggleBehaviour.emplace(tabsGroup);
    toggleBehaviour->SetupTogglablePageControllers(tabPages);
}

void Bank::Init() {
    BankInit();
    UpdateAdsFreeLabel();
}

void Bank::BankInit() {
    if (IAPManager::IsInitialized())
        CreateBankFrames();
    else
        IAPManager::Instance->OnReady += {this, &Bank::CreateBankFrames};
}

void Bank::CreateBankFrames() {
    for (const Tab tab : {Tab::Gold, Tab::Silver, Tab::Vip, Tab::Kits})
        if (const auto page = TabPage(tab)) page->CreateOrUpdateItems();
    UpdateKitsTabState();
    isInitialized = true;
    Dispatcher::Send(EventId::BankInitialized);
}

void Bank::Show() {
    toggleBehaviour->ForgetPreviousToggles();
    if (const auto page = TabPage(CurrentTab())) page->SetActive(true);

    // The player may come back from a kit's own page, after buying the last kit there.
    const ParamDict wanted = GUIPager::ActivePage() ? GUIPager::ActivePage()->WindowData : ParamDict();
    const Tab tab = wanted.Value(PARAM_TAB, CurrentTab());
    toggleBehaviour->SetCurrentToggleId(tab == Tab::Kits && !HasKits() ? Tab::Gold : tab);
    if (const auto page = TabPage(CurrentTab()); page && wanted.contains(PARAM_BRAVIK_INAPP_ID))
        page->SetLotInView(wanted.Value<std::string>(PARAM_BRAVIK_INAPP_ID));
}

void Bank::Hide() {
    if (const auto page = TabPage(CurrentTab())) page->SetActive(false);
}

// The bank stays closed until the store is ready. Tells the player why.
static bool IsOpenOrTells(const char* whyClosed) {
    if (Bank::IsInitialized()) return true;
    DT::LogError("!Bank.Instance.IsInitialized! return;");
    TellPlayer(whyClosed);
    return false;
}

void Bank::GoToBank(Tab tab, GUIPager::PageOptions options) {
    if (!IsOpenOrTells("msgStoreUnavailable")) return;
    if (GUIPager::ActivePageName() == PAGE) return Instance->toggleBehaviour->SetCurrentToggleId(tab);
    options.WindowData.Add(PARAM_TAB, tab);
    GUIPager::SetActivePage(PAGE, std::move(options));
}

// A VoiceEventId of -1 means that nothing is spoken.
void Bank::GoToBank(ProfileInfo::PriceCurrency missing, bool voiceRequired) {
    if (!IsOpenOrTells("msgNoMoneyAndNoStore")) return;
    GoToBank(CurrencyToTab(missing), {.VoiceEventId = voiceRequired ? int(VoiceEventKey::NotEnoughMoney) : -1});
}

// Only lots on SpecialOffersPage lead here. That page has none before the store is ready, so this needs no check.
void Bank::GoToLot(Tab tab, const std::string& productId) {
    GUIPager::SetActivePage(PAGE, {.WindowData = ParamDict().Add(PARAM_TAB, tab).Add(PARAM_BRAVIK_INAPP_ID, productId)});
}

void Bank::SetNeededBankLot(ProfileInfo::PriceCurrency currency, const std::string& productId) {
    if (!Instance) return;
    if (const auto page = Instance->TabPage(CurrencyToTab(currency))) page->SetLotInView(productId);
}

Bank::Tab Bank::CurrencyToTab(ProfileInfo::PriceCurrency currency) {
    if (currency == ProfileInfo::PriceCurrency::Silver) return Tab::Silver;
    if (currency != ProfileInfo::PriceCurrency::Gold) DT::LogError("Unknown currency!");
    return Tab::Gold;
}

std::optional<Bank::Tab> Bank::PreviousTab() const {
    for (const Tab tab : toggleBehaviour->PreviousToggles() | std::views::reverse)
        if (tab != CurrentTab()) return tab;
    return {};
}

Ref<BankTab> Bank::TabPage(Tab tab) const {
    return toggleBehaviour->GetTogglablePageController(tab).As<BankTab>();
}

bool Bank::HasKits() const {
    const auto page = TabPage(Tab::Kits);
    return page && page->ItemsCount() > 0;
}

void Bank::UpdateKitsTabState() {
    if (!tabsGroup) return;  // no button to hide
    if (!HasKits() && GUIPager::ActivePageName() == PAGE && CurrentTab() == Tab::Kits) GUIPager::Back();
    const int kits = int(Tab::Kits);
    if (toggleBehaviour->ContainsIndex(kits)) tabsGroup->buttons[kits]->object.Active(HasKits());
}

void Bank::OnBankInitialized() {
    GUIPager::EnqueueAction(&Bank::OfferNewbieKits);
}

bool Bank::ItsTimeToShowNewbieKits() {
    return counterForShowingNewbieKitsAfterBattle >= GameData::newbieKitsAfterBattleShowingRate;
}

// Called in each hangar, once the bank is filled and the player is in the main menu with nothing else open.
void Bank::OfferNewbieKits() {
    if (HangarVisit::FirstEnter()) return;
    if (IsInitialized() && Instance->HasKits() && ItsTimeToShowNewbieKits()) {
        GoToBank(Tab::Kits);
        counterForShowingNewbieKitsAfterBattle = 0;
    } else {
        ++counterForShowingNewbieKitsAfterBattle;
    }
}

// Tells players who still see ads for how many days a purchase removes them.
void Bank::UpdateAdsFreeLabel() {
    lblAdsFree->object.Active(!GameData::adsFree && GameData::adsFreeDaysQuantity > 0);
    lblAdsFree->text = Localizer::GetText("lblAdsFree", {std::to_string(GameData::adsFreeDaysQuantity)});
}
