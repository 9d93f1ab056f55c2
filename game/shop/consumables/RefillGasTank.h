#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

class ClickableItem;
class HorizontalLayout;
class PriceRenderer;
class TextMesh;
namespace Http {
class Response;
}

// The window for a player who has too little fuel for a battle: he waits, pays for a full tank, or invites a friend. The
// component's object is shown while the window is closed, too, so that it goes on counting.
class RefillGasTank : public Component {
public:
    static constexpr const char* PAGE = "RefillGasTank";
    static inline Ref<RefillGasTank> instance;

    // Seconds until the tank is full, as last computed while it wasn't. A notification of the phone tells of it then.
    static int RefillSecondsRemainingFull() { return refillSecondsRemainingFull; }
    static void RefillSecondsRemainingFull(int seconds) { refillSecondsRemainingFull = seconds; }
    static std::string GetTimeForTimer(int seconds);  // "10:05"

    Ref<TextMesh> timer;  // until the next can
    Ref<TextMesh> inviteBonusValue;
    std::vector<Ref<TextMesh>> lblRefillAllGas;
    Ref<HorizontalLayout> inviteButtonLayout;  // optional, like the next ones
    Ref<SceneObject> inviteBonus;
    Ref<PriceRenderer> price;

    void ShowRefillGasTankWindow();  // unless the tank is full
    void UpdateFuel();

    // For the buttons of the window.
    void BuyFuel(Ref<ClickableItem> button);
    void InviteFriends();
    void Cancel();

    void WhenWoken() override { instance = this; }
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void OnAnswer(bool isBought, const Http::Response& response);
    void LastFriendInviteChanged();
    void FriendInviteSuccess();

    static inline int refillSecondsRemainingFull = 0;
};
