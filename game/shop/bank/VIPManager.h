#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;
struct EventInfo;
enum class EventId;

// Shows in the hangar whether the player is a VIP and for how much longer, and ends the status when it expires.
class VIPManager : public Component {
public:
    static constexpr float TRANSPARENCY_RATE = 0.3f;  // the opacity of dimmed icons

    static inline Ref<VIPManager> Instance;
    static bool IsInitialized();                           // whether VIP status can be bought: the store is ready
    static bool CanOpenVipShop();                          // after a tap; tells the player if the store isn't ready
    static void OfferVip(const Handler<>& accepted = {});  // after a tap on something for VIPs only: asks whether to open the VIP shop
    static void OfferVipFor(int id);                       // the same, for a consumable or kit

    static bool IsPlayerVip();
    static float VipExpRate();           // VIPs earn this many times the usual experience
    static float VipSilverRate();        // the same for silver
    static bool LastSessionVipStatus();  // a value in the profile that nothing depends on
    static void LastSessionVipStatus(bool wasVip);

    Ref<SceneObject> btnBuyVip;  // in the main menu, for players who aren't VIPs
    Ref<TextMesh> lblBuyVip;

    // All of these are optional.
    std::vector<Ref<SceneObject>> VipIcons, CommonIcons;  // shown to VIPs, and to other players
    std::vector<Ref<BaseSprite>> VipDimmedIcons;          // dimmed without the status
    std::vector<Ref<TextMesh>> TimeLabels;

    void WhenWoken() override;
    void BeforeFirstFrame() override { UpdateL10NAgents(); }

    // Spare: nothing calls these.
    long long ExpirationTime() const { return expirationTime; }  // seconds left
    const std::string& ExpirationString() const { return expirationString; }

private:
    void VipStatusUpdated_Handler(EventId id, EventInfo* info);
    void PageChanged_Handler();
    void UpdateL10NAgents();  // the text of btnBuyVip
    void UpdateVipStatus(bool isVip);
    void ShowIcons(bool isVip);
    void ShowBuyButton();
    void EvaluateExpirationTime();
    void ShowTimeLeft(long long seconds);

    long long expirationTime = 0;
    std::string expirationString;
    bool isTimerTicking = false;
};
