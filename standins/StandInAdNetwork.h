#pragma once

#include "engine/platform/AdNetwork.h"

// An ad network that always has a video, and reports to the collector what became of it. If the player's answer is preset (see
// ConsentSheet), no video is shown, and a yes counts as watching it.
class StandInAdNetwork : public AdNetwork {
public:
    bool Start() override { return isStarted = true; }
    void End() override { isStarted = false; }

    Task<bool> ShowInterstitial() override;
    bool HasRewardedVideo() const override { return isStarted; }
    void ShowRewardedVideo() override;

private:
    Task<> PlayVideo();

    bool isStarted = false;
    Task<> video;
};
