/*
 * Shows or hides a sale badge and fills its text from formatString. ShowDiscount does both for a
 * percentage.
 */
#include "game/shop/lots/SaleSticker.h"

#include <stdexcept>

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(SaleSticker, Component, sprSaleSticker, lblSaleText, formatString)

void SaleSticker::ShowDiscount(int percent) {
    // Negative values hide the badge too, and its old text stays.
    SetActive(percent > 0);
    if (percent > 0) SetTextWithFormatString({std::to_string(percent)});
}

void SaleSticker::Text(const std::string& text) {
    if (lblSaleText) lblSaleText->text = text;
}

void SaleSticker::SetTextWithFormatString(const std::vector<std::string>& values) {
    if (!lblSaleText) return DT::LogError("lblSaleText is not defined on object {0}", object.Path());
    lblSaleText->text = GetTextWithFormatString(values);
}

std::string SaleSticker::GetTextWithFormatString(const std::vector<std::string>& values) const try {
    // With "-{0}%" and the value "30" this gives "-30%". A mismatch is logged with the object's
    // path and gives an empty text.
    return Format(formatString, values);
} catch (const std::invalid_argument& error) {
    DT::LogError("GetTextWithFormatString Error {0}! Error {1}", object.Path(), error.what());
    return "";
}
