#pragma once

#include <deque>
#include <map>
#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/services/promotions/GameOfferButton.h"

class SpriteCollection;
namespace Bravik::ButtonsPanel {
class VerticalPanel;
}

// Rewards for installing the maker's other games. A tap is told to the game server and opens the game's page; from then on the
// device is asked every few seconds whether the game is there. The server keeps each offer's state, and pays.
class BravikOffersManager : public Component {
public:
    using ButtonsById = std::map<std::string, Ref<Bravik::Offers::GameOfferButton>>;

    static inline Ref<BravikOffersManager> Instance;

    Ref<Bravik::ButtonsPanel::VerticalPanel> buttonsPanel;
    Ref<SceneObject> buttonTemplate;
    Shared<SpriteCollection> sprCollectionData;  // an icon for each offer, named by its id

    // Both answer whether the game server took the report.
    static Task<bool> OfferClick(std::string gameId);
    static Task<bool> OfferInstalled(std::string gameId);

    void WhenWoken() override { Instance = this; }
    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    static const ButtonsById& Buttons() { return Instance->buttons; }

private:
    void StartInit();
    void AddButton(const Bravik::Offers::GameOffer& offer);
    void CheckButtonsStates();
    void OnButtonClicked(Ref<Bravik::Offers::GameOfferButton> button);
    Routine ReportClick(Bravik::Offers::GameOffer offer);
    void AddToQueue(const std::string& gameId);
    Routine Check();

    ButtonsById buttons;
    std::deque<std::string> queue;  // of games that are looked for, in turn
    Routine clickSending, checking;
};
