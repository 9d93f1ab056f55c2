#pragma once

#include <string>
#include <vector>

#include "engine/device/Device.h"
#include "engine/objects/Component.h"
#include "game/foundation/tools/Json.h"
#include "game/services/ads/AdsShowingMode.h"

// One network's advertisements: interstitials for ThirdPartyAdsManager, rewarded videos for RewardedVideoController.
class ThirdPartyAdsService : public Component {
public:
    struct AdsSettings {
        AdsShowingMode ShowingMode = AdsShowingMode::Nowhere;

        static AdsSettings Parse(const Json& dict);  // values that can't be read as yes or no count as no
    };

    // A video ends with either Finished or Closed, never with both.
    Event<> OnRewardedVideoLoaded, OnRewardedVideoFailedToLoad, OnRewardedVideoShown, OnRewardedVideoFinished, OnRewardedVideoClosed;

    std::string parsingKey;  // names its section of the server's options; ProfileInfo::adsPlatform holds such a name
    std::vector<Device::RuntimePlatform> supportedPlatforms;

    virtual const AdsSettings& Settings() { return settings; }
    virtual bool IsSupportedOnCurrentPlatform() const;
    virtual bool HasRewardedVideos() const = 0;
    virtual bool Initialize() = 0;  // false if it can't work, and is dropped
    virtual void Terminate() = 0;
    virtual void ShowInterstitial() = 0;  // ends with ClosingCallback()(whether one was shown)
    virtual void ShowRewardedVideo() = 0;
    virtual void Setup(const AdsSettings& newSettings) { settings = newSettings; }

    // Receives whether an interstitial was shown. It is called once, however often the network reports.
    void ClosingCallback(Handler<bool> callback) { closingCallback = std::move(callback); }
    Handler<bool> ClosingCallback() { return {this, &ThirdPartyAdsService::UseClosingCallback}; }

protected:
    virtual void RaiseOnRewardedVideoLoaded() { OnRewardedVideoLoaded(); }
    virtual void RaiseOnRewardedVideoFailedToLoad() { OnRewardedVideoFailedToLoad(); }
    virtual void RaiseOnRewardedVideoShown() { OnRewardedVideoShown(); }
    virtual void RaiseOnRewardedVideoFinished() { OnRewardedVideoFinished(); }
    virtual void RaiseOnRewardedVideoClosed() { OnRewardedVideoClosed(); }

private:
    void UseClosingCallback(bool wasShown) { std::exchange(closingCallback, nullptr)(wasShown); }

    Handler<bool> closingCallback;  // empty after its use; calling an empty handler does nothing
    AdsSettings settings;
};
