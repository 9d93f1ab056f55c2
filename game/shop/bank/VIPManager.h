#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class BaseSprite;
class TextMesh;
struct EventInfo;
enum class EventId;

// Shows in the hangar whether the player is a VIP and for how much longer, and ends the status when its time is up.
class VIPManager : public Component {
public:
    static constexpr float TRANSPARENCY_RATE = 0.3f;

    static inline Ref<VIPManager> Instance;
    static bool IsInitialized();  // VIP status can be bought: the store is ready
    // The next hangar is loaded for another VIP status or another player, not after a battle: it shows no battle's results.
    static inline bool IsHangarReloadRequired = false;

    static bool IsPlayerVip();
    static float VipExpRate();
    static float VipSilverRate();
    static bool LastSessionVipStatus();  // a value of the profile on which nothing depends
    static void LastSessionVipStatus(bool wasVip);

    Ref<SceneObject> btnBuyVip;  // in the main menu, for those who aren't VIPs
    Ref<TextMesh> lblBuyVip;

    // Any of these may be missing.
    std::vector<Ref<SceneObject>> VipIcons, CommonIcons;  // seen with the status, and without it
    std::vector<Ref<BaseSprite>> VipDimmedIcons;          // faint without the status
    std::vector<Ref<TextMesh>> TimeLabels;

    void WhenWoken() override;
    void BeforeFirstFrame() override { UpdateL10NAgents(); }

    // Spare: nothing calls these.
    long long ExpirationTime() const { return expirationTime; }  // seconds left
    const std::string& ExpirationString() const { return expirationString; }

private:
    void VipStatusUpdated_Handler(EventId id, EventInfo* info);
    void PageChanged_Handler();
    void UpdateL10NAgents();
    void UpdateVipStatus(bool isVip);
    void ShowIcons(bool isVip);
    void ShowBuyButton();
    void EvaluateExpirationTime();
    void ShowTimeLeft(long long seconds);

    long long expirationTime = 0;
    std::string expirationString;
    bool isTimerTicking = false;
};
