#include "game/gui/layout/ScreenExtensions.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/tutorial/hangar/Tutorial.h"

// Where a step's parts appear, in interface units.

namespace {
struct Offsets {
    Vec2 character;             // x from the button, y from CharacterAnchor(); a template with an anchor of its own ignores both
    Vec2 message;               // from the character's upper right corner
    float arrowY = 250;         // above the button; negative: below it
    Vec2 backArrow{220, -215};  // from the button for Back
    Vec2 buyArrow{350, 0};      // x to the left of the button, y above it
};

Offsets OfEdition() {
    const auto byAspect = &Tutorial::ByAspect;  // for 16:9, 4:3 and 16:10
    if (GameData::IsGame(Game::Drovane)) return {.message{byAspect(125, 20, 125), byAspect(-125, 130, -30)}};
    if (GameData::IsGame(Game::Quillon))
        return {.character{147.8416f, -180}, .message{138, byAspect(-204, 36, -84)}, .backArrow{146, -141}};
    if (GameData::IsGame(Game::Pemzik)) return {.message{-27, 75}, .arrowY = 380, .backArrow{160, -155}};
    if (GameData::IsGame(Game::Orvalis))
        return {.message{0, byAspect(-204, 36, -84)}, .arrowY = 380, .backArrow{300, -155}, .buyArrow{400, 0}};
    if (GameData::IsGame(Game::Yselle | Game::Nortage))
        return {.character{0, -440}, .message{126, -20}, .arrowY = 320, .backArrow{100, -100}};
    if (GameData::IsGame(Game::Aircrafts))
        return {.character{0, -540}, .message{-90, byAspect(-70, 100, -30)}, .arrowY = -170, .backArrow{295, -662}, .buyArrow{370, -540}};
    return {};
}
}

float Tutorial::ByAspect(float sixteenToNine, float fourToThree, float sixteenToTen) {
    const auto aspect = ScreenExtensions::Aspect();
    using enum ScreenExtensions::AspectRatio;
    return aspect == FourToThree ? fourToThree : aspect == SixteenToTen ? sixteenToTen : sixteenToNine;
}

Tutorial::CamAnchors Tutorial::CharacterAnchor() const {
    return GameData::IsGame(Game::Yselle | Game::Nortage) ? CamAnchors::upperLeft : CamAnchors::lowerLeft;
}

float Tutorial::CharacterXOffset() const {
    return OfEdition().character.x;
}

float Tutorial::CharacterYOffset() const {
    return OfEdition().character.y;
}

float Tutorial::MessageXOffset() const {
    return OfEdition().message.x;
}

float Tutorial::MessageYOffset() const {
    return OfEdition().message.y;
}

float Tutorial::ArrowYOffset() const {
    return OfEdition().arrowY;
}

float Tutorial::BackArrowXOffset() const {
    return OfEdition().backArrow.x;
}

float Tutorial::BackArrowYOffset() const {
    return OfEdition().backArrow.y;
}

float Tutorial::BuyBtnArrowXOffset() const {
    return OfEdition().buyArrow.x;
}

float Tutorial::BuyBtnArrowYOffset() const {
    return OfEdition().buyArrow.y;
}
