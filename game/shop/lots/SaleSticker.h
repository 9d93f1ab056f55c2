#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

class TextMesh;

// The badge on items that are cheaper for a while: "-30%".
class SaleSticker : public Component {
public:
    Ref<SceneObject> sprSaleSticker;  // the object to show and hide
    Ref<TextMesh> lblSaleText;
    std::string formatString;  // "-{0}%"

    void SetActive(bool on) { sprSaleSticker->Active(on); }
    void ShowDiscount(int percent);  // 0 hides it
    void SetTextWithFormatString(const std::vector<std::string>& values);
    std::string GetTextWithFormatString(const std::vector<std::string>& values) const;  // empty if they don't fit

    // Spare: nothing calls these.
    void Text(const std::string& text);
};
