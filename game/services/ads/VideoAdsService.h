#pragma once

#include "game/services/ads/ThirdPartyAdsService.h"

// A video network that the game no longer uses. It refuses to start, so the manager drops it.
class VideoAdsService : public ThirdPartyAdsService {
public:
    bool HasRewardedVideos() const override;  // throws, because nothing should use this service
    bool Initialize() override { return false; }
    void Terminate() override {}
    void ShowInterstitial() override { ClosingCallback()(false); }
    void ShowRewardedVideo() override {}
};
