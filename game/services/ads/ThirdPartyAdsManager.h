#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/options/Json.h"
#include "game/services/ads/AdsShowingMode.h"

class ThirdPartyAdsService;

// Shows interstitials: tries the services that the game server allows at a place, in their order, until one has shown something.
// There is one for the whole run.
class ThirdPartyAdsManager : public Component {
public:
    static void Show(AdsShowingMode targetPlace, Handler<> continuation);  // runs it once, after an advertisement or without one
    static void SetupService(const std::string& name, const Json& settings);
    static Ref<ThirdPartyAdsService> GetServiceWithName(const std::string& name);

    static inline bool IsShowing = false;
    static Event<> Closing;  // the end of the current Show; the next Show begins without listeners

    std::vector<Ref<ThirdPartyAdsService>> services;  // WhenWoken drops those that can't work here

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    void ShowingCallback(bool wasShown);

    static inline Ref<ThirdPartyAdsManager> instance;
    std::deque<Ref<ThirdPartyAdsService>> showingServices;  // still to try; the first is being tried
};
