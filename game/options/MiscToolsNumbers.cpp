#include "game/options/MiscToolsNumbers.h"

#include "game/options/GameData.h"

std::string MiscTools::GetCultureSpecificFormatOfNumber(long long number) {
    return GameData::instance ? GameData::instance->cultureInfo.Number(double(number)) : std::to_string(number);
}
