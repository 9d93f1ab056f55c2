#include "game/progress/wheel/FortunePage.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/objects/Now.h"
#include "engine/sound/AudioClip.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/Localizer.h"
#include "game/progress/rewards/GameDataRewards.h"
#include "game/progress/wheel/RoulettItem.h"
#include "game/progress/wheel/WheelRecord.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(FortunePage, HangarPage, roulettFactory, roulettSprite, swipeUIItem, tabs, pages, awardWindowSprite, roulettLock, btnTakeAward,
            awardWindowText, roulettLockText, roulettLockTime, lblUseNumber, tickSound, prizeSound, minSwipeDistance,
            minStartCircularVelocity, maxStartCircularVelocity, stopCircularVelocity, minRotationTime, maxDeceleration, OnClick)

using enum FortunePage::RoulettState;

void FortunePage::Create() {
    Instance = this;
    roulettLockTime->text = "";
    TurnTo(0);
    awardSpriteInitialSize = awardWindowSprite->dimensions;
    roulettLock->object.Active(true);
    swipeUIItem->OnDown += {this, &FortunePage::OnDown};
    swipeUIItem->OnUp += {this, &FortunePage::OnUp};
    tabs->OnChange += {this, &FortunePage::OnTabChanged};
    Dispatcher::Subscribe(EventId::SettingsSubmited, this, &FortunePage::OnSettingsSubmited);
    Dispatcher::Subscribe(EventId::TimerTick, this, &FortunePage::UpdateElements);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &FortunePage::UpdateElements);
}

// New players don't need the wheel yet: they are sent into the battle tutorial at once, and come back to a new hangar.
void FortunePage::Init() {
    if (ProfileInfo::IsBattleTutorialCompleted() && GameData::roulettItems)
        roulettFactory->CreateAll(*GameData::roulettItems, Factory::Replace);
}

// The player may have chosen another language.
void FortunePage::OnSettingsSubmited() {
    Init();
    UpdateElements();
}

void FortunePage::Show() {
    Halt();
    if (!WheelRecord::IsAwardObtained()) TurnToTarget();  // the waiting prize may have been drawn in an earlier run of the game
    UpdateElements();
    Select(WheelRecord::IsAwardObtained() ? Tab::Roulett : Tab::Award);
}

void FortunePage::OnClick(Ref<ClickableItem> button) {
    if (button->object.name == "btnOk" && state == Stop) GUIPager::Back();
    if (button->object.name == "btnTakeRoulettAward" && !isWaitingServerAnswer) TakeAward();
}

// ---- Turning

bool FortunePage::TakesSwipes() const {
    return !roulettLock->Activated() && tabs->SelectedIndex() == int(Tab::Roulett);
}

void FortunePage::OnDown() {
    if (state != Stop || !TakesSwipes()) return;
    startPos = endPos = swipeUIItem->TouchPosition();
    startTime = Now::realTime;
    state = Drag;
}

void FortunePage::OnUp() {
    if (state != Drag) return;
    endPos = swipeUIItem->TouchPosition();
    endTime = Now::realTime;
    state = TakesSwipes() && (endPos - startPos).Length() >= minSwipeDistance ? Rotate : Stop;
    // If the player left the page while an earlier spin was waiting for its answer, that answer also serves this spin.
    if (state == Rotate && !isWaitingServerAnswer) Roll();
}

// A swipe across the whole width of the screen is one turn, in whichever direction.
float FortunePage::SwipeAngle() const {
    return (endPos - startPos).Length() * 360 / ScreenArea::Size().x;
}

float FortunePage::ClampedCircularVelocity() const {
    const float seconds = float(endTime - startTime);
    return seconds > 0 ? std::clamp(SwipeAngle() / seconds, minStartCircularVelocity, maxStartCircularVelocity) : minStartCircularVelocity;
}

void FortunePage::EachFrame() {
    if (state == Drag) {
        endPos = swipeUIItem->TouchPosition();
        TurnTo(-SwipeAngle());  // starts from 0, wherever the wheel was
    } else if (state == Deceleration) {
        Brake();
    } else if (state == Rotate) {
        const bool mayBrake = !isWaitingServerAnswer && Now::realTime - endTime >= minRotationTime;
        mayBrake ? PlanBraking() : TurnTo(angle - ClampedCircularVelocity() * Now::frameTime);
    }
}

void FortunePage::TurnTo(float degrees) {
    const auto underPointer = [](float at) { return std::lround(at / RoulettItem::sectorAngle) % RoulettItem::sectors; };
    const float before = std::exchange(angle, degrees - 360 * std::floor(degrees / 360));
    roulettSprite->pose.rotation = Quat::Euler(0, 0, angle);
    if (state != Stop && underPointer(before) != underPointer(angle)) AudioDispatcher::PlayClip(tickSound);
}

void FortunePage::PlanBraking() {
    // 1. How far the wheel's angle must fall to reach the target's AngleOffset, which is 360 - CirclePos. If it is already there,
    // a whole turn.
    const auto target = TargetItem();
    s = (target ? target->CirclePos() : 0) - (360 - angle);
    if (s < 0) s += 360;
    if (s < 0.0001f) s += 360;

    // 2. Add whole turns until the deceleration is within its limit: v² - u² = 2 a s.
    if (maxDeceleration <= 0) {
        DT::LogError("Wrong parameter maxDeceleration! The Value must be > 0. Set value to default!");
        maxDeceleration = 100;  // gentler than the field's own default
    }
    accelerationSpeed = ClampedCircularVelocity();
    const float squares = std::abs(stopCircularVelocity * stopCircularVelocity - accelerationSpeed * accelerationSpeed);
    const float shortest = squares / (2 * maxDeceleration);
    if (s < shortest) s += std::ceil((shortest - s) / 360) * 360;
    acceleration = squares / (2 * s);
    sAccumulated = 0;
    state = Deceleration;
}

void FortunePage::Brake() {
    accelerationSpeed -= acceleration * Now::frameTime;
    const float step = accelerationSpeed * Now::frameTime;
    sAccumulated += step;
    accelerationSpeed <= stopCircularVelocity || sAccumulated >= s ? Halt() : TurnTo(angle - step);
}

void FortunePage::Halt() {
    if (std::exchange(state, Stop) != Deceleration) return;
    TurnToTarget();
    if (!WheelRecord::IsAwardObtained()) {
        AudioDispatcher::PlayClip(prizeSound);
        Select(Tab::Award);
    }
    UpdateElements();
}

void FortunePage::TurnToTarget() {
    if (const auto target = TargetItem()) TurnTo(target->AngleOffset());
}

Ref<RoulettItem> FortunePage::TargetItem() const {
    return roulettFactory->GetItemByUniqId(WheelRecord::Sector()).As<RoulettItem>();
}

// ---- The game server

Task<bool> FortunePage::Ask(std::string path) {
    isWaitingServerAnswer = true;
    const auto answer = co_await Http::Manager::Send(Http::Manager::CreateRequest(path));
    isWaitingServerAnswer = false;  // safe even if the page is gone, because the task keeps this object's memory
    co_return !answer->HaveErrors;
}

Task<> FortunePage::Roll() {
    const bool isRolled = co_await Ask("/gamble/wheel/roll");
    if (!Alive()) co_return;
    if (!isRolled) {
        state = Stop;
        TurnTo(0);
    } else if (const auto target = TargetItem()) {
        Dispatcher::Send(EventId::FortuneWheelRolled, EventInfo_I(target->Data.entity.type));
    }
}

Task<> FortunePage::TakeAward() {
    btnTakeAward->Activated(false);
    const bool isTaken = co_await Ask("/gamble/wheel/reward");
    if (!Alive()) co_return;
    btnTakeAward->Activated(true);
    if (!isTaken) co_return;
    AudioDispatcher::PlayClip(HangarVisit::current->buyingSound);
    Select(Tab::Roulett);
}

// ---- Looks

void FortunePage::Select(Tab tab) {
    tabs->SelectedIndex(int(tab));
    OnTabChanged();  // even if it was already selected
}

void FortunePage::OnTabChanged() {
    for (int tab = 0; tab < std::ssize(pages); ++tab) pages[tab]->Active(tab == tabs->SelectedIndex());
    if (tabs->SelectedIndex() != int(Tab::Award) || WheelRecord::IsAwardObtained()) return;

    // A prize that the wheel doesn't show can still be taken.
    btnTakeAward->Activated(true);
    const auto target = TargetItem();
    awardWindowText->text = target ? target->Data.entity.NameAndText() : "";
    awardWindowSprite->dimensions = awardSpriteInitialSize;
    target ? target->ShowPicture(target->Data.entity, awardWindowSprite) : awardWindowSprite->object.Active(false);
}

void FortunePage::UpdateElements() {
    if (!IsActive() || state != Stop) return;
    const bool allUsed = WheelRecord::IsAllAttemptsUsed();
    lblUseNumber->text = allUsed ? "" : Format("{0} / {1}", WheelRecord::CurAttempt(), GameData::roulettAttemptsCount);
    roulettLock->Activated(!WheelRecord::CanSpinTheRoulett());
    if (!roulettLock->Activated()) return;
    roulettLockText->text = Localizer::GetText(allUsed ? "lblFortunePageAllAttemptsUsed" : "lblFortunePageLockedText");
    roulettLockTime->text = allUsed ? "" : Clock::GetTimerString(WheelRecord::TimeToNextAttempt());
}
