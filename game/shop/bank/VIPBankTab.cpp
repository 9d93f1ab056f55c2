#include "game/shop/bank/VIPBankTab.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/layout/UniAligner.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/bank/VIPManager.h"
#include "game/shop/fuel/FuelBarManager.h"

SCENE_CLASS(VIPBankTab, BankTab, fuelBarManagerFromTopPanel, icoVipFuelBar, icoVipUserLevel, otherBlinkingElementsSceneObjects, lblVipTimer,
            headerAligner, lblExperienceGain, lblSilverGain)

static constexpr float BLINK_SECONDS = 1;

void VIPBankTab::WhenWoken() {
    BankTab::WhenWoken();
    Dispatcher::Subscribe(EventId::VipStatusUpdated, this, &VIPBankTab::UpdateHeader);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &VIPBankTab::CreateOrUpdateItems);  // a purchase may end an offer
}

void VIPBankTab::CreateOrUpdateItems() {
    auto products = ActiveProducts(BravikProduct::ProductType::Vip);
    std::ranges::stable_sort(products, {}, [](const auto& product) { return product->VIPSeconds; });
    factory->CreateAll(products, Factory::Refill);
}

void VIPBankTab::GoToNeededOffer(const std::string& productId) {
    const auto lot = factory->GetItemByUniqId(productId);
    const auto& area = factory->ScrollableArea();
    if (!lot || !area->Scrolls()) return;
    const float offset = lot->MainTransform()->pose.position.x - area->VisibleLength() / 2;
    area->Value(std::clamp(offset / (area->ContentLength() - area->VisibleLength()), 0.f, 1.f));
}

void VIPBankTab::SetActive(bool on) {
    BankTab::SetActive(on);
    Bank::Instance->buttons->Active(!on);  // only the other tabs show the button for the sales
    StopBlinking();
    IsOnScreen = on;
    if (!on) return;
    UpdateHeader();
    if (!VIPManager::IsPlayerVip()) StartBlinking();  // until the player leaves the tab, even if they buy the status there
}

void VIPBankTab::UpdateHeader() {
    const auto gain = [](float rate) { return Format("+{0}%", std::lround((rate - 1) * 100)); };
    lblExperienceGain->text = gain(VIPManager::VipExpRate());
    lblSilverGain->text = gain(VIPManager::VipSilverRate());
    if (lblVipTimer) lblVipTimer->object.Active(VIPManager::IsPlayerVip());
    if (headerAligner) headerAligner->Align();
}

// Saves the colours each time, because they change with the status.
void VIPBankTab::StartBlinking() {
    auto sprites = fuelBarManagerFromTopPanel->GetFuelBonusBars();
    sprites.insert(sprites.end(), {icoVipFuelBar, icoVipUserLevel});
    for (const auto& sprite : sprites) {
        blinkingSprites.push_back({sprite, sprite->colour});
        blinkingRoutines.push_back(Run(MiscTools::BlinkingRoutine(sprite.As<FlatRenderer>(), BLINK_SECONDS)));
    }
    for (const auto& hint : otherBlinkingElementsSceneObjects)
        blinkingRoutines.push_back(Run(MiscTools::BlinkingRoutine(hint, BLINK_SECONDS)));
}

void VIPBankTab::StopBlinking() {
    if (blinkingRoutines.empty()) return;
    for (Routine& routine : std::exchange(blinkingRoutines, {})) routine.Stop();
    for (const auto& [sprite, initialColor] : std::exchange(blinkingSprites, {})) sprite->colour = initialColor;
    MiscTools::SetObjectsActivity(otherBlinkingElementsSceneObjects, true);
}
