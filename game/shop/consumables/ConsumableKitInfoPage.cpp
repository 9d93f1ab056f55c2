#include "game/shop/consumables/ConsumableKitInfoPage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/bank/VIPManager.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/lots/Checkout.h"
#include "game/shop/lots/DiscountRenderer.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(ConsumableKitInfoPage, HangarPage, factory, lblTitle, discountRenderer, vipObjects, btnBuy, btnCancel)

void ConsumableKitInfoPage::Open(const Shared<::ConsumableKitInfo>& kit) {
    GUIPager::SetActivePage(PAGE, {.WindowData = ParamDict().Add(PARAM_ConsumableKitInfo, kit)});
}

void ConsumableKitInfoPage::Create() {
    Dispatcher::Subscribe(EventId::DiscountStateChanged, this, &ConsumableKitInfoPage::OnDiscountStateChanged);
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &ConsumableKitInfoPage::UpdateElements);
    btnBuy->object.Get<ClickableItem>()->OnClick += {this, &ConsumableKitInfoPage::OnBtnBuyConsumableKitClick};
    btnCancel->OnClick += {this, &ConsumableKitInfoPage::OnBtnCancelClick};
}

// A player who returns from the bank brings no new kit, so the page keeps the last one.
void ConsumableKitInfoPage::Show() {
    if (const auto kit = GUIPager::ActivePage()->WindowData.Value<Shared<::ConsumableKitInfo>>(PARAM_ConsumableKitInfo)) {
        ConsumableKitInfo = kit;
        factory->DestroyAll();
        for (int i = 0; i < std::ssize(kit->items); ++i) factory->Create({kit->items[i], i});
    }
    UpdateElements();
}

void ConsumableKitInfoPage::UpdateElements() {
    const auto& kit = ConsumableKitInfo;
    if (!kit || !IsActive()) return;
    lblTitle->text = Localizer::GetText(kit->localizationKey);
    discountRenderer->SetupPrices(kit->DiscountedPrice(), kit->Price(), kit->HasActiveDiscount());
    btnBuy->object.Active(ProfileInfo::IsAny(kit->Price()));
    MiscTools::SetObjectsActivity(vipObjects, kit->IsForVip());
}

void ConsumableKitInfoPage::OnDiscountStateChanged(const DiscountChange& change) {
    if (ConsumableKitInfo && ::ConsumableKitInfo::KitOfDiscountChange(change) == ConsumableKitInfo->id) UpdateElements();
}

void ConsumableKitInfoPage::OnBtnBuyConsumableKitClick() {
    if (!ConsumableKitInfo) return;
    ConsumableKitInfo->VipCondition() ? Buy(ConsumableKitInfo->id) : VIPManager::OfferVipFor(ConsumableKitInfo->id);
}

void ConsumableKitInfoPage::OnBtnCancelClick() {
    GUIPager::Back();
}

void ConsumableKitInfoPage::Buy(int kitId) {
    const auto kit = ::ConsumableKitInfo::GetInfo(kitId);
    if (Checkout::IsBusy() || !kit || !ProfileInfo::IsAny(kit->Price())) return;
    if (!Checkout::AffordsOrGoesToBank(*kit->DiscountedPrice(), Checkout::Voice::Silent)) return;

    const auto request = Http::Manager::CreateRequest("/shop/buyKit");
    request->Form.Add("kitId", std::to_string(kitId));
    Checkout::NamePrice(request->Form, *kit->DiscountedPrice());
    Checkout::Send(request, {this, [this](bool on) { btnBuy->Activated(!on); }}, {this, &ConsumableKitInfoPage::OnAnswer},
                   [kitId] { Dispatcher::Send(EventId::ConsumableKitBought, EventInfo_I(kitId)); });
}

void ConsumableKitInfoPage::OnAnswer(bool isBought, const Http::Response& response) {
    if (!isBought) return TellFailure(response);
    if (IsActive()) GUIPager::Back();  // the player may already have left the page
    AudioDispatcher::PlayClip(HangarVisit::current->buyingSound);
}
