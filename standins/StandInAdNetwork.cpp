#include "standins/StandInAdNetwork.h"

#include "standins/AdScreen.h"
#include "standins/Collector.h"
#include "standins/ConsentSheet.h"

static constexpr float interstitialSeconds = 3, videoSeconds = 6;

Task<bool> StandInAdNetwork::ShowInterstitial() {
    co_await NextFrame;
    // Interstitials need no consent, so a preset Cancel doesn't stop them.
    if (!isStarted || ConsentSheet::presetAnswer == Consent::Fail) co_return false;
    if (!ConsentSheet::presetAnswer) co_await AdScreen::Play(interstitialSeconds, /*isRewarded=*/false);
    Collector::Report("ads", "interstitial");
    co_return true;
}

void StandInAdNetwork::ShowRewardedVideo() {
    if (isStarted && !video.Running()) video = PlayVideo();
}

Task<> StandInAdNetwork::PlayVideo() {
    const Consent consent =
        co_await ConsentSheet::Ask({.serviceKey = "standInAds", .questionKey = "standInWatch", .subject = {}, .icon = "icoPlay"});
    if (consent == Consent::Fail) {
        Collector::Report("ads", "videoFailed");
        co_return videoNoticed(VideoNotice::FailedToLoad);
    }

    bool isWatched = false;
    if (consent == Consent::Accept) {
        videoNoticed(VideoNotice::Loaded);
        videoNoticed(VideoNotice::Shown);
        isWatched = ConsentSheet::presetAnswer || co_await AdScreen::Play(videoSeconds, /*isRewarded=*/true);
    }
    Collector::Report("ads", isWatched ? "videoFinished" : "videoClosed");
    videoNoticed(isWatched ? VideoNotice::Finished : VideoNotice::Closed);
}
