#include "game/services/ads/NetworkAdsService.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(NetworkAdsService, ThirdPartyAdsService)

using GAEvent::Action, GAEvent::Label;

bool NetworkAdsService::Initialize() {
    if (!IsSupportedOnCurrentPlatform() || !AdNetwork::Current().Start()) return false;
    AdNetwork::Current().videoNoticed += {this, &NetworkAdsService::OnVideoNotice};
    return true;
}

Task<> NetworkAdsService::AwaitInterstitial() {
    const bool wasShown = co_await AdNetwork::Current().ShowInterstitial();
    if (!Alive()) co_return;
    Report(wasShown ? Action::Displayed : Action::Failed, Label::Default);
    ClosingCallback()(wasShown);
}

void NetworkAdsService::OnVideoNotice(AdNetwork::VideoNotice notice) {
    using enum AdNetwork::VideoNotice;
    switch (notice) {
        case Loaded:
            return RaiseOnRewardedVideoLoaded();
        case Shown:
            return RaiseOnRewardedVideoShown();
        case FailedToLoad:
            Report(Action::Failed, Label::ForReward);
            return RaiseOnRewardedVideoFailedToLoad();
        case Finished:
            Report(Action::Finished, Label::ForReward);
            return RaiseOnRewardedVideoFinished();
        case Closed:  // before the end
            Report(Action::Skipped, Label::ForReward);
            return RaiseOnRewardedVideoClosed();
    }
}

// Reports use this one name for every device's network.
void NetworkAdsService::Report(Action result, Label zone) {
    AdsServiceExtensions::ReportGAEvent(*this, GAEvent::Subject::Chartboost, result, zone);
}
