#pragma once

#include "engine/platform/AdNetwork.h"

// An ad network that always has a film, and tells the collector what became of it. When the player's answer is preset
// (ConsentSheet), none is shown, and after a yes it counts as watched.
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
