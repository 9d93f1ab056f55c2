#include "game/gui/tools/HelpToolsLooks.h"

#include "engine/device/Log.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/pages/InterfaceElement.h"

void HelpTools::ClampLabelText(const Ref<TextMesh>& lbl, float width) {
    if (!lbl) return Log::Error("ClampLabelText. lbl is NULL!");
    std::string text = lbl->text;
    const size_t length = text.size();
    while (!text.empty() && lbl->EstimatedBounds(text).width > width) {
        while (text.size() > 1 && (text.back() & 0xC0) == 0x80) text.pop_back();  // continuation bytes of a UTF-8 character
        text.pop_back();
    }
    if (text.size() < length) lbl->text = text;
}

void HelpTools::SetTextToAllLabelsInCollection(const std::vector<Ref<TextMesh>>& collection, const std::string& text) {
    for (auto& label : collection)
        if (label) label->text = text;
}

void HelpTools::SetColorToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, Colour c) {
    for (auto& sprite : collection)
        if (sprite) sprite->colour = c;
}

void HelpTools::SetAlphaToAllInterfaceElementsInCollection(const std::vector<Shared<InterfaceElementBase>>& collection, float alpha) {
    for (auto& element : collection)
        if (element) element->SetColor(element->GetColor().WithAlpha(alpha));
}
