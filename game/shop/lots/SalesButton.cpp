#include "game/shop/lots/SalesButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/RightPanel.h"
#include "game/link/texts/ClockTexts.h"
#include "game/options/BravikTimer.h"
#include "game/options/GameDataClock.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/shop/offers/SpecialOffersPage.h"
#include "game/sound/VoiceEventKey.h"

SCENE_CLASS(SalesButton, Component, sprBlackFriday, lblTimeLimitedSales, lblRemains, remainsLayout)

static long long SecondsLeft() {
    return GameData::offersEndTime - static_cast<long long>(GameData::CorrectedCurrentTimeStamp());
}

void SalesButton::WhenWoken() {
    if (!GameData::IsSaleGoing() || SecondsLeft() <= 0) return OnSalesEnd();  // nothing is on sale, or the sale has ended
    BravikTimer::Subscribe(GameData::offersEndTime, {this, &SalesButton::OnSalesEnd});

    if (GameData::isBlackFriday) {
        sprBlackFriday->object.Active(true);
        if (remainsLayout) remainsLayout->Active(false);
        // The button's text moves level with the picture, because the remaining time below it is hidden.
        if (lblTimeLimitedSales) lblTimeLimitedSales->object.pose.position.y = sprBlackFriday->object.pose.position.y;
    } else if (lblRemains) {
        Dispatcher::Subscribe(EventId::TimerTick, this, &SalesButton::ShowRemainingTime);
    }
    object.Get<ClickableItem>()->OnClick += {this, &SalesButton::OnClick};
}

void SalesButton::ShowRemainingTime() {
    if (lblRemains && object.Shown()) lblRemains->text = Clock::GetTimerString(std::max(0LL, SecondsLeft()));
}

void SalesButton::OnSalesEnd() {
    object.Active(false);  // immediately, because it is destroyed only after this frame has been drawn
    object.Destroy();
}

void SalesButton::OnClick() {
    if (RightPanel::IsSwiped()) return;  // the player has scrolled the panel, not tapped
    GUIPager::SetActivePage(SpecialOffersPage::PAGE, {.VoiceEventId = int(VoiceEventKey::OffersEnter)});
}
