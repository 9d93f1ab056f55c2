#include "game/vehicles/looks/SpecialObject.h"

#include <stdexcept>

#include "engine/content/Assets.h"
#include "engine/device/Log.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/link/requests/JsonPrefs.h"

bool SpecialObject::IsEnabled() const {
    return activationType == ActivationType::AlwaysActive ||
           CollectionExtensions::GetValueOrDefault(GameData::offerCheckboxes, activationKey);
}

Ref<SceneObject> SpecialObject::GetParent(const Ref<SceneObject>& root, const Ref<SceneObject>& body,
                                          const Ref<SceneObject>& turret) const {
    return parentType == ParentType::Turret ? turret : parentType == ParentType::Body ? body : root;
}

// An unknown word is a mistake in the file. It is an error, because the default could attach the part somewhere else.
template <class E>
static void ReadWord(const JsonPrefs& prefs, const std::string& key, E& to) {
    const std::string word = prefs.ValueString(key, ToString(to));
    const auto known = FromString<E>(word);
    if (!known) throw std::invalid_argument("'" + word + "' is no " + key);
    to = *known;
}

Shared<SpecialObjectsSettings> SpecialObjectsSettings::Load(const std::string& name) try {
    const auto found = Assets::Read(name, assetType);
    if (!found) throw std::invalid_argument("there is no such file");

    const Json vehicles = ParseJson(found->bytes);
    auto settings = Shared<SpecialObjectsSettings>::Make();
    for (const auto& [vehicle, list] : vehicles.items()) {
        const auto id = FromJson<int>(Json(vehicle));
        if (!id && vehicle != "all") throw std::invalid_argument("'" + vehicle + "' can't be a vehicle's id");
        for (const Json& one : list) {
            const JsonPrefs prefs(one);
            SpecialObject& object = (id ? settings->objectsToVehicles[*id] : settings->objectsToAll).emplace_back();
            prefs.Read("bundleName", object.bundleName);
            prefs.Read("includeVehicleTemplateName", object.includeVehicleTemplateName);
            ReadWord(prefs, "parentType", object.parentType);
            ReadWord(prefs, "activationType", object.activationType);
            prefs.Read("activationKey", object.activationKey);
        }
    }
    return settings;
} catch (const std::exception& error) {
    Log::Error("Special objects " + name + ": " + error.what());
    return {};
}

std::vector<SpecialObject> SpecialObjectsSettings::GetObjectsByVehicleIdOrDefault(int vehicleId) const {
    std::vector<SpecialObject> objects = objectsToAll;
    if (const auto own = objectsToVehicles.find(vehicleId); own != objectsToVehicles.end())
        objects.insert(objects.end(), own->second.begin(), own->second.end());
    return objects;
}

void GameData::ReadOfferCheckboxes(const JsonPrefs& options) {
    for (auto& [name, value] : options.ValueObjectDict("DiscountOfferItems").items())
        if (value.is_boolean()) offerCheckboxes[name] = value.get<bool>();
}
