#pragma once

#include "game/gui/pages/HangarPage.h"

class ClickableItem;
class TextMesh;

// Explains how to get the vehicle that comes with a pack of gold, and leads to the bank.
class FreeVehicleDetailsPage : public HangarPage {
public:
    Ref<TextMesh> lblFreeVehicleDetails, lblFreeCamo;
    Ref<ClickableItem> btnRecieveFreeVehicle, btnBack;

    static std::string LeastPrice();  // of the cheapest pack that comes with it

protected:
    void Create() override;

private:
    void SetFreeVehicleDetails();
    void OnRecieveFreeVehicleClick();
    void OnCancelRecieveFreeVehicleClick();
};
