#include "game/services/promotions/BravikOffersManager.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SpriteCollection.h"
#include "engine/web/WebAddress.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/lists/VerticalPanel.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/options/GameDataEditions.h"
#include "game/services/GameDataServices.h"

using Bravik::Offers::GameOffer;
using Bravik::Offers::GameOfferButton;

SCENE_CLASS(BravikOffersManager, Component, buttonsPanel, buttonTemplate, sprCollectionData)

static Task<bool> Report(std::string folder, std::string gameId) {
    const auto answer = co_await Http::Manager::Send(Http::Manager::CreateRequest(folder + WebAddress::PathSegment(gameId)));
    co_return !answer->HaveErrors;
}

Task<bool> BravikOffersManager::OfferClick(std::string gameId) {
    return Report("/bravik/offers/click/", gameId);
}

Task<bool> BravikOffersManager::OfferInstalled(std::string gameId) {
    return Report("/bravik/offers/install/", gameId);
}

// ---- Buttons

void BravikOffersManager::BeforeFirstFrame() {
    if (!buttonsPanel || !buttonTemplate) return DT::LogError("BravikOffersManager needs both buttonsPanel and buttonTemplate");
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &BravikOffersManager::StartInit);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &BravikOffersManager::CheckButtonsStates);
}

void BravikOffersManager::StartInit() {
    for (const GameOffer& offer : GameData::gamesOffers)
        if (offer.enabled && offer.bundleId != GameData::GetBundleId()) AddButton(offer);  // all editions share the list
    CheckButtonsStates();
}

void BravikOffersManager::AddButton(const GameOffer& offer) {
    if (!sprCollectionData->Find(offer.id)) return DT::LogError("Sprite for game offer {0} not found!", offer.id);
    const auto made = buttonTemplate->Copy(&buttonsPanel->object);
    made->name = "btnOffer_" + offer.id;
    const auto button = buttons[offer.id] = made->Get<GameOfferButton>();
    button->SetGame(offer);
    button->Clicked += {this, &BravikOffersManager::OnButtonClicked};
    // The last button opens the list of all other games, and must stay last.
    const int beforeTheLast = int(buttonsPanel->buttons.size()) - 1;
    buttonsPanel->AddButton(made->Get<Bravik::ButtonsPanel::PanelButton>(), beforeTheLast);
}

void BravikOffersManager::CheckButtonsStates() {
    using State = ProfileInfo::BravikOffersStates;
    for (const auto& [gameId, button] : buttons) {
        const auto& states = ProfileInfo::bravikOffers;
        const auto is = [&](State state) { return states.contains(gameId) && states.find(gameId)->second == state; };
        button->wrapper->Active(!is(State::Installed));
        if (is(State::Clicked)) AddToQueue(gameId);
    }
}

void BravikOffersManager::OnButtonClicked(Ref<GameOfferButton> button) {
    DT::Log("Offer button clicked");
    if (!clickSending.Running()) clickSending = Run(ReportClick(button->gameOffer));
}

Routine BravikOffersManager::ReportClick(GameOffer offer) {
    if (!co_await OfferClick(offer.id)) co_return TellPlayer("lblOfferNotAvailable");
    HelpTools::OpenURL(offer.url);
    AddToQueue(offer.id);
}

// ---- Looking for the games

void BravikOffersManager::AddToQueue(const std::string& gameId) {
    if (std::ranges::count(queue, gameId) > 0) return;
    DT::Log("BravikOffersManager::AddToQueue('{0}')", gameId);
    queue.push_back(gameId);
    if (checking.Running()) return;
    DT::Log("BravikOffersManager::Check - STARTED");
    checking = Run(Check());
}

Routine BravikOffersManager::Check() {
    while (!queue.empty()) {
        DT::Log("BravikOffersManager::Check");
        const std::string gameId = queue.front(), package = buttons.at(gameId)->gameOffer.bundleId;
        const bool isInstalled = GameData::IsPackageIntalled(package);
        bool isReported = false;
        if (isInstalled) {
            DT::Log("BravikOffersManager::Check - Package installed, Send info to server");
            isReported = co_await OfferInstalled(gameId);
            DT::Log("BravikOffersManager::Check - Install request done, result = {0}", isReported ? "True" : "False");
        } else {
            DT::Log("BravikOffersManager::Check - Package '{0}' not installed", package);
        }

        queue.pop_front();
        if (!isReported) queue.push_back(gameId);
        co_await Seconds(isInstalled ? 1 : 3);
    }
    DT::Log("BravikOffersManager::Check - STOPPED");
}
