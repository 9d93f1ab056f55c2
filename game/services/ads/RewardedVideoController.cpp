#include "game/services/ads/RewardedVideoController.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/services/ads/ThirdPartyAdsManager.h"
#include "game/services/ads/ThirdPartyAdsService.h"

SCENE_CLASS(RewardedVideoController, Component, BtnDeliveryOnClick, BtnAfterBattleScreenOnClick)

static Shared<Http::Request> ReportOf(const std::string& path, RewardedVideoController::State place) {
    const auto request = Http::Manager::CreateRequest(path);
    request->Form.Add("screen", place == RewardedVideoController::State::AfterBattle ? "afterBattle" : "delivery");
    return request;
}

bool RewardedVideoController::ServiceHasAds() {
    return Instance && Instance->service && Instance->service->HasRewardedVideos();
}

void RewardedVideoController::WhenWoken() {
    Instance = this;
}

// Subscribes even if the service has no video yet, because one may come later and must then be rewarded.
void RewardedVideoController::BeforeFirstFrame() {
    service = ThirdPartyAdsManager::GetServiceWithName(ProfileInfo::adsPlatform);
    if (!service) return;
    service->OnRewardedVideoClosed += {this, &RewardedVideoController::OnClosed};
    service->OnRewardedVideoFinished += {this, &RewardedVideoController::OnFinished};
    service->OnRewardedVideoFailedToLoad += {this, &RewardedVideoController::OnFailedToLoad};
}

void RewardedVideoController::Watch(State place) {
    if (!service || !service->HasRewardedVideos()) return;
    state = place;
    service->ShowRewardedVideo();
    Dispatcher::Send(EventId::RewardedVideoClicked, EventInfo_I(state));
}

Task<> RewardedVideoController::OnFinished() {
    const State watchedFor = state;  // another press may come before the answer
    const auto response = co_await Http::Manager::Send(ReportOf("/ads/watching/finished", watchedFor));
    if (response->HaveErrors) co_return TellPlayer("msgVideoNotRewarded");
    Dispatcher::Send(EventId::WatchedRewardedVideoServerResponse, WatchedVideo{watchedFor});
}

void RewardedVideoController::OnClosed() {
    Http::Manager::StartAsyncRequest(ReportOf("/ads/watching/canceled", state));
}

void RewardedVideoController::OnFailedToLoad() {
    if (state != State::Idle) TellPlayer("msgVideoUnavailable");
}

bool ProfileInfo::IsNeededToShowBtnModuleDeliveryForAdsViewing() {
    return mustToShowBtnModuleDeliveryForAdsViewing && IsWaitingForModuleForInstalledVehicle() &&
           RewardedVideoController::ServiceHasAds() &&
           InstalledVehicleUpgrades()->ModuleDeliveryRemainingTimeInSecondsFloat() <= timeToShowBtnModuleDeliveryForAdsViewing;
}

bool ProfileInfo::IsNeededToShowBtnGetDoubleRewardForAdsViewing() {
    return mustToShowBtnGetDoubleRewardOnAfterBattleScreen && !isPlayerVIP && RewardedVideoController::ServiceHasAds();
}
