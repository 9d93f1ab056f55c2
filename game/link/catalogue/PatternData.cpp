#include "game/link/catalogue/PatternData.h"

#include "game/options/Edition.h"

bool PatternData::IsForHalloween() const {
    return id == Edition::Current().ids.halloweenCamouflage;
}
