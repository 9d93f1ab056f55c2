#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/hangar/armory/VehicleInfo.h"

class BaseSprite;
class ProgressBar;
class TextMesh;

// What the main menu tells of the vehicle that is installed for battle.
class VehicleCard : public Component {
public:
    struct Row {
        VehicleInfo::VehicleParameter parameter{};
        Ref<ProgressBar> bar;  // full for the best vehicle of the catalogue
        Ref<TextMesh> value;
        float factor = 1;     // from the catalogue's unit to that of the text
        std::string textKey;  // "%%0 km/h"; empty: the number alone
    };

    Ref<TextMesh> lblType;
    Ref<BaseSprite> typeIcon;
    std::vector<Row> rows;

    void WhenWoken() override;

private:
    void Refresh();
    void Fill(const Row& row);
};
