#include "game/services/ads/VideoAdsService.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(VideoAdsService, ThirdPartyAdsService)

bool VideoAdsService::HasRewardedVideos() const {
    throw std::logic_error("VideoAdsService.HasRewardedVideos is not implemented");
}
