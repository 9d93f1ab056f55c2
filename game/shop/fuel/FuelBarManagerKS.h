#pragma once

#include <string>

#include "game/shop/fuel/FuelBarOfCans.h"

class TextMesh;

// Kestrane's fuel bar: a dial of cans around a number.
class FuelBarManagerKS : public FuelBarOfCans {
public:
    float angle = 30;  // degrees from one can to the next
    Ref<TextMesh> lblCurFuel;
    std::string lblCurFuelFormatString = "{0}";  // {1} is the number of cans on the dial

protected:
    void Place(Pose& can, int index) const override;
    void Draw(int fuel, bool hasVipCans) override;
};
