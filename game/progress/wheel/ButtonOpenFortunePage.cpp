#include "game/progress/wheel/ButtonOpenFortunePage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/tweens/Tweens.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/texts/ClockTexts.h"
#include "game/progress/rewards/GameDataRewards.h"
#include "game/progress/wheel/FortunePage.h"
#include "game/progress/wheel/WheelRecord.h"

SCENE_CLASS(ButtonOpenFortunePage, Component, lblTime, tweenAlphaScript, OnClick)

void ButtonOpenFortunePage::WhenWoken() {
    Instance = this;
    // If the game server allows no spins at all, the button is hidden, because it would promise one for tomorrow every day. It stays only
    // while a prize is waiting.
    if (GameData::roulettAttemptsCount == 0 && WheelRecord::IsAwardObtained()) return object.Active(false);
    lblTime->object.Active(false);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &ButtonOpenFortunePage::UpdateElements);
    Dispatcher::Subscribe(EventId::TimerTick, this, &ButtonOpenFortunePage::UpdateElements);
}

void ButtonOpenFortunePage::OnClick() {
    GUIPager::SetActivePage(FortunePage::PAGE);
}

void ButtonOpenFortunePage::UpdateElements() {
    if (!object.Active() || !HangarVisit::IsReady()) return;
    const bool isWaiting = WheelRecord::IsWaitingForNextAttempt();
    lblTime->text = isWaiting ? Clock::GetTimerString(WheelRecord::TimeToNextAttempt()) : "";
    lblTime->object.Active(isWaiting);
    tweenAlphaScript->SetActiveAnimation(!WheelRecord::IsAwardObtained() || WheelRecord::CanSpinTheRoulett());
}
