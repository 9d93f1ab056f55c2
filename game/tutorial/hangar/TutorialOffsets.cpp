#include "game/gui/layout/ScreenExtensions.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"
#include "game/tutorial/hangar/Tutorial.h"

// Where a step's parts are created, in interface units. Arrows then glide to their buttons. The tutor and the message are moved by anchors
// in their templates, so `character` and `message` have no effect at present.

namespace {
struct Offsets {
    Vec2 character;             // x from the button, y from the anchor
    Vec2 message;               // from the character's upper right corner
    float arrowY = 250;         // above the button; negative: below it
    Vec2 backArrow{220, -215};  // from the button for Back
    Vec2 buyArrow{350, 0};      // x to the left of the button, y above it
    Tutorial::CamAnchors anchor = Tutorial::CamAnchors::lowerLeft;
};

// A missing edition is a compile error.
Offsets OfEdition() {
    const auto byAspect = &Tutorial::ByAspect;  // for 16:9, 4:3 and 16:10
    using enum Interface;
    switch (GameData::CurInterface()) {
        case Drovane:
            return {.message{byAspect(125, 20, 125), byAspect(-125, 130, -30)}};
        case Quillon:
            return {.character{147.8416f, -180}, .message{138, byAspect(-204, 36, -84)}, .backArrow{146, -141}};
        case Pemzik:
            return {.message{-27, 75}, .arrowY = 380, .backArrow{160, -155}};
        case Orvalis:
            return {.message{0, byAspect(-204, 36, -84)}, .arrowY = 380, .backArrow{300, -155}, .buyArrow{400, 0}};
        case Yselle:
        case Nortage:
            return {
                .character{0, -440}, .message{126, -20}, .arrowY = 320, .backArrow{100, -100}, .anchor = Tutorial::CamAnchors::upperLeft};
        case Halvren:
        case Kestrane:
            return {
                .character{0, -540}, .message{-90, byAspect(-70, 100, -30)}, .arrowY = -170, .backArrow{295, -662}, .buyArrow{370, -540}};
        case Zentrik:
        case Morkane:
            break;
    }
    return {};
}
}

float Tutorial::ByAspect(float sixteenToNine, float fourToThree, float sixteenToTen) {
    const auto aspect = ScreenExtensions::Aspect();
    using enum ScreenExtensions::AspectRatio;
    return aspect == FourToThree ? fourToThree : aspect == SixteenToTen ? sixteenToTen : sixteenToNine;
}

Tutorial::CamAnchors Tutorial::CharacterAnchor() const {
    return OfEdition().anchor;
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
