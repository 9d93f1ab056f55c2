#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/foundation/tools/Json.h"
#include "game/services/ads/AdsShowingMode.h"

class ThirdPartyAdsService;

// Shows interstitials. It tries the services that the game server allows at a place, in order, until one has shown something. There is one
// manager for the whole run.
class ThirdPartyAdsManager : public Component {
public:
    static void Show(AdsShowingMode targetPlace, Handler<> continuation);  // calls `continuation` once, with or without an advertisement
    static void SetupService(const std::string& name, const Json& settings);
    static Ref<ThirdPartyAdsService> GetServiceWithName(const std::string& name);

    static inline bool IsShowing = false;  // spare: nothing reads it
    static Event<> Closing;                // raised at the end of the current Show; the next one starts without listeners

    std::vector<Ref<ThirdPartyAdsService>> services;  // WhenWoken removes those that can't work here

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    void ShowingCallback(bool wasShown);

    static inline Ref<ThirdPartyAdsManager> instance;
    std::deque<Ref<ThirdPartyAdsService>> showingServices;  // still to try; the first is being tried
};
