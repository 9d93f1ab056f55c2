#include "game/shop/offers/SpecialOffer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/Localizer.h"
#include "game/options/BravikTimer.h"
#include "game/options/GameDataClock.h"
#include "game/shop/lots/GameDataSales.h"

SCENE_CLASS(SpecialOffer, Component, lblRemains)

bool SpecialOffer::SpecialOfferIsActive() {
    return GameData::CorrectedCurrentTimeStamp() < double(GameData::offersEndTime);
}

void SpecialOffer::Initialize(const std::vector<std::any>& parameters) {
    for (const auto& item : object.GetAll<IItem>())
        if (!baseItem && !item.As<SpecialOffer>()) baseItem = item;
    baseItem->Initialize(parameters);
    UpdateElements();
    if (SpecialOfferIsActive()) BravikTimer::Subscribe(GameData::offersEndTime, {this, &SpecialOffer::OffersEndTimeHandler});
}

void SpecialOffer::UpdateElements() {
    const long long left = GameData::offersEndTime - static_cast<long long>(GameData::CorrectedCurrentTimeStamp());
    if (Localizer::Loaded()) lblRemains->text = Clock::GetTimerString(std::max(0LL, left));
}

void SpecialOffer::WhenEnabled() {
    UpdateElements();
    Dispatcher::Subscribe(EventId::TimerTick, this, &SpecialOffer::UpdateElements);
}

void SpecialOffer::WhenDisabled() {
    Dispatcher::Unsubscribe(EventId::TimerTick, this, &SpecialOffer::UpdateElements);
}

void SpecialOffer::OffersEndTimeHandler() {
    object.Active(false);  // immediately, because it is destroyed only after this frame has been drawn
    object.Destroy();
}
