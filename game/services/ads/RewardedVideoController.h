#pragma once

// Videos that players watch for a reward. There is no network to show any yet.
namespace RewardedVideoController {
inline bool ServiceHasAds() {
    return false;
}
}
