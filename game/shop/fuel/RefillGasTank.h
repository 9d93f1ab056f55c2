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

// The window for players without enough fuel for a battle. They can wait, pay for a full tank, or invite a friend. The component's object
// is active even while the window is closed, so that the countdown goes on.
class RefillGasTank : public Component {
public:
    static constexpr const char* PAGE = "RefillGasTank";
    static inline Ref<RefillGasTank> instance;

    // Seconds until the tank is full. The phone shows a notification at that time. A full tank doesn't update this value.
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
    void UpdateFuel();               // only the countdown; HangarController adds the fuel

    // Called by the window's buttons.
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
