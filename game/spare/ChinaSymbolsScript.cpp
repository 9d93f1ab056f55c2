#include "game/spare/ChinaSymbolsScript.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"

SCENE_CLASS(ChinaSymbolsScript, Component, maxChars, orderInLayer, originalTextMesh, chinaTextMesh, color)

void ChinaSymbolsScript::WhenWoken() {
    object.Destroy();
}

void ChinaSymbolsScript::WhenEnabled() {
    chinaTextMesh->sortingOrder = orderInLayer;
    Mirror();
}

// Otherwise the text that it has hidden would stay hidden.
void ChinaSymbolsScript::WhenDestroyed() {
    if (originalTextMesh && chinaTextMesh && originalTextMesh->colour.a == 0) originalTextMesh->colour = chinaTextMesh->colour;
}

void ChinaSymbolsScript::Mirror() {
    if (originalTextMesh->colour.a != 0) {
        chinaTextMesh->colour = originalTextMesh->colour;
        originalTextMesh->colour = color.WithAlpha(0);
    }
    chinaTextMesh->maxLength = maxChars;
    chinaTextMesh->text = originalTextMesh->text;
}
