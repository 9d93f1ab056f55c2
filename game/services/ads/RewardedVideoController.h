#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"
#include "game/foundation/events/EventRecord.h"

class ThirdPartyAdsService;

// Videos that players watch for a reward. The game server grants it, and the hangar learns of that by WatchedRewardedVideoServerResponse.
class RewardedVideoController : public Component {
public:
    // What a video is watched for, also called `place`. Idle: no video has been asked for yet.
    INNER_ENUM(State, Idle, ModuleDelivery, AfterBattle)

    static inline Ref<RewardedVideoController> Instance;
    static bool ServiceHasAds();

    void BtnDeliveryOnClick() { Watch(State::ModuleDelivery); }        // delivers a module that is on its way
    void BtnAfterBattleScreenOnClick() { Watch(State::AfterBattle); }  // doubles the last battle's reward

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    void Watch(State place);
    Task<> OnFinished();
    void OnClosed();  // before the end
    void OnFailedToLoad();

    Ref<ThirdPartyAdsService> service;
    State state = State::Idle;  // what the last press was for
};

struct WatchedVideo {
    RewardedVideoController::State watchedFor{};
    EVENT_RECORD(WatchedVideo, EventInfo_U, WatchedRewardedVideoServerResponse)
};

namespace ProfileInfo {
bool IsNeededToShowBtnModuleDeliveryForAdsViewing();
bool IsNeededToShowBtnGetDoubleRewardForAdsViewing();
}
