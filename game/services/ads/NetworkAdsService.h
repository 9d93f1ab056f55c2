#pragma once

#include "engine/platform/AdNetwork.h"
#include "game/services/ads/IAdsService.h"
#include "game/services/ads/ThirdPartyAdsService.h"

// The advertisements of the device's AdNetwork.
class NetworkAdsService : public ThirdPartyAdsService, public IAdsService {
public:
    bool HasRewardedVideos() const override { return AdNetwork::Current().HasRewardedVideo(); }
    bool Initialize() override;
    void Terminate() override { AdNetwork::Current().End(); }
    void ShowInterstitial() override { AwaitInterstitial(); }
    void ShowRewardedVideo() override { AdNetwork::Current().ShowRewardedVideo(); }

private:
    Task<> AwaitInterstitial();
    void OnVideoNotice(AdNetwork::VideoNotice notice);
    void Report(GAEvent::Action result, GAEvent::Label zone);
};
