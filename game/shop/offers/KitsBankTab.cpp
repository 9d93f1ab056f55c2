#include "game/shop/offers/KitsBankTab.h"

#include "engine/data/SceneClass.h"
#include "engine/data/Templates.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/lists/Factory.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/GameDataClock.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/offers/KitBehaviour.h"

SCENE_CLASS(KitsBankTab, BankTab)

void KitsBankTab::WhenWoken() {
    BankTab::WhenWoken();
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &KitsBankTab::CreateOrUpdateItems);
}

void KitsBankTab::CreateOrUpdateItems() {
    factory->DestroyAll();
    const auto now = static_cast<long long>(GameData::CorrectedCurrentTimeStamp());
    for (const auto& [group, kits] : ProfileInfo::bankKits)
        for (const auto& [id, kit] : kits)
            if (kit->NeedToShow && kit->AvailableFrom <= now && now < kit->AvailableTo) AddCard(kit);
    Bank::Instance->UpdateKitsTabState();
}

void KitsBankTab::AddCard(const Shared<BankKits::NewbieKit>& kit) {
    const auto* withVehicle = kit->As<BankKits::VehicleKit>();
    if (withVehicle && withVehicle->Vehicle() && withVehicle->Vehicle()->isComingSoon) return;  // only newer versions of the game have it
    const auto cardTemplate = Templates::Load(kit->TemplatePath());
    if (!cardTemplate) return DT::LogError("Can't create Bank kit lot {0}", kit->TemplatePath());
    factory->Create(cardTemplate, {kit}).As<BankKits::KitBehaviour>()->OnSelfDestruction += {this, &KitsBankTab::SomeItemDestructed};
}

void KitsBankTab::SomeItemDestructed(Ref<IItem> card) {
    if (!object.Shown()) return;  // the whole hangar is being destroyed
    factory->Remove(card);
    if (Bank::Instance) Bank::Instance->UpdateKitsTabState();  // when the scene ends, the bank may be destroyed before its cards
}
