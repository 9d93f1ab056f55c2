#include "game/spare/BonusStatsLabel.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(BonusStatsLabel, Component, lblBonusStats)

void BonusStatsLabel::WhenWoken() {
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &BonusStatsLabel::DefineTextLineInterval);
    DefineTextLineInterval();
}

void BonusStatsLabel::DefineTextLineInterval() {
    textLineInterval = lblBonusStats->EstimatedBounds("Йy").height + 5;  // the tallest letter, one with a descender, and a gap
}

void BonusStatsLabel::SetText(const std::string& text) {
    if (lblBonusStats) lblBonusStats->text = text;  // it may have been destroyed by now
}
