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

// Rewards for installing the developers' other games. A tap is reported to the game server and opens the game's page. From then on, the
// device is checked for the game every few seconds. The server stores each offer's state, and pays.
class BravikOffersManager : public Component {
public:
    using ButtonsById = std::map<std::string, Ref<Bravik::Offers::GameOfferButton>>;

    static inline Ref<BravikOffersManager> Instance;

    Ref<Bravik::ButtonsPanel::VerticalPanel> buttonsPanel;
    Ref<SceneObject> buttonTemplate;
    Shared<SpriteCollection> sprCollectionData;  // an icon for each offer, named after its id

    // Both return whether the game server accepted the report.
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
    std::deque<std::string> queue;  // ids of the games that are being looked for, in turn
    Routine clickSending, checking;
};
