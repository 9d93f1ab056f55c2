#pragma once

#include <vector>

#include "engine/objects/Shared.h"
#include "game/gui/pages/HangarPage.h"

class ActivatedUpDownButton;
class ClickableItem;
class DiscountRenderer;
class Factory;
class TextMesh;
struct ConsumableKitInfo;
struct DiscountChange;
namespace Http {
class Response;
}

// Shows what a kit contains, and sells it.
class ConsumableKitInfoPage : public HangarPage {
public:
    static constexpr const char* PAGE = "ConsumableKitInfoPage";
    static constexpr const char* PARAM_ConsumableKitInfo = "ConsumableKitInfo";  // window data: a Shared<ConsumableKitInfo>

    static void Open(const Shared<::ConsumableKitInfo>& kit);

    Ref<Factory> factory;  // creates the cells for the kit's contents
    Ref<TextMesh> lblTitle;
    Ref<DiscountRenderer> discountRenderer;
    std::vector<Ref<SceneObject>> vipObjects;
    Ref<ActivatedUpDownButton> btnBuy;
    Ref<ClickableItem> btnCancel;

    Shared<::ConsumableKitInfo> ConsumableKitInfo;  // kept after the page was closed

    void UpdateElements();
    void Buy(int kitId);

protected:
    void Create() override;
    void Show() override;

private:
    void OnBtnBuyConsumableKitClick();
    void OnBtnCancelClick();
    void OnAnswer(bool isBought, const Http::Response& response);
    void OnDiscountStateChanged(const DiscountChange& change);
};
