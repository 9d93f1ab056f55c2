#include "game/link/texts/LocalizationFontAgent.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(LocalizationFontAgent, Component, textMesh)

void LocalizationFontAgent::WhenWoken() {
    if (!textMesh) textMesh = object.Get<TextMesh>();
    Localizer::AddFontAgent(this);
}

void LocalizationFontAgent::WhenDestroyed() {
    Localizer::RemoveFontAgent(this);
}

void LocalizationFontAgent::SetFontData(const Shared<FontData>& fontData) {
    if (fontData && textMesh) textMesh->font = fontData;
}
