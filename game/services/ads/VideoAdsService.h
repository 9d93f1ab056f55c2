#pragma once

#include "game/services/ads/ThirdPartyAdsService.h"

// A network for videos that the game no longer uses: it declines to start, and the manager drops it.
class VideoAdsService : public ThirdPartyAdsService {
public:
    bool HasRewardedVideos() const override;  // throws: nobody may hold this service
    bool Initialize() override { return false; }
    void Terminate() override {}
    void ShowInterstitial() override { ClosingCallback()(false); }
    void ShowRewardedVideo() override {}
};
