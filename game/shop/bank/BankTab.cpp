#include "game/shop/bank/BankTab.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/lists/Factory.h"
#include "game/link/catalogue/GameDataCatalogues.h"

SCENE_CLASS(BankTab, Component, wrapper, factory, productType)

void BankTab::WhenWoken() {
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &BankTab::OnLanguageChange);
}

void BankTab::SetLotInView(const std::string& productId) {
    constexpr float SCREEN_MIDDLE = 960, STEP = 0.01f;  // in interface units; a hundredth of the whole length
    const auto lot = factory->GetItemByUniqId(productId);
    const auto& area = factory->ScrollableArea();
    if (!lot || !area->Scrolls()) return;
    while (lot->MainTransform()->Position().x > SCREEN_MIDDLE && area->Value() < 1) area->Value(area->Value() + STEP);
}

int BankTab::ItemsCount() const {
    return factory ? int(factory->Items().size()) : 0;
}

bool BankTab::IsActive() const {
    return wrapper && wrapper->Active();
}

void BankTab::SetActive(bool on) {
    if (wrapper->Active() != on) wrapper->Active(on);
}

std::vector<Shared<BravikProduct>> BankTab::ActiveProducts(BravikProduct::ProductType type) const {
    std::vector<Shared<BravikProduct>> products;
    for (const auto& [id, product] : GameData::productCatalog)
        if (product->Type == type && product->IsActive) products.push_back(product);
    return products;
}
