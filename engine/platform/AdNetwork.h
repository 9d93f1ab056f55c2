#pragma once

#include "engine/objects/Coroutine.h"
#include "engine/objects/Handler.h"
#include "engine/platform/PlatformService.h"

// A network that shows advertisements over the game.
class AdNetwork : public PlatformService<AdNetwork> {
public:
    // A view ends with exactly one of FailedToLoad, Finished (watched to its end) and Closed (abandoned).
    enum class VideoNotice { Loaded, FailedToLoad, Shown, Finished, Closed };

    virtual bool Start() { return false; }  // false: it can't work here
    virtual void End() {}

    virtual Task<bool> ShowInterstitial();  // completes when it is closed; false if none could be shown
    virtual bool HasRewardedVideo() const { return false; }
    virtual void ShowRewardedVideo() {}

    Event<VideoNotice> videoNoticed;
};
