#include "game/battle/course/TankDataOf.h"

#include "game/foundation/tools/CollectionExtensions.h"
#include "game/vehicles/base/VehicleValue.h"

TankData TankDataOf(const VehicleInfo::Parameters& parameters) {
    TankData data;
    for (const VehicleValue& value : VehicleValue::FromCatalogue())
        value.Set(data, CollectionExtensions::GetValueOrDefault(parameters, value.source));
    data.armor = data.maxArmor;
    return data;
}
