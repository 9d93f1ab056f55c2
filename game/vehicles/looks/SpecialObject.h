#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class JsonPrefs;

// An extra part that the content adds to a vehicle's model, permanently or during an offer, such as a Christmas tree on the turret.
struct SpecialObject {
    INNER_ENUM(ParentType, Root, Body, Turret)
    INNER_ENUM(ActivationType, AlwaysActive, OfferCheckboxes)

    static constexpr const char* SPECIAL_OBJECT_PREFIX = "SpecialObject_";  // of its object's name on the model

    std::string bundleName;                   // its template's name
    bool includeVehicleTemplateName = false;  // each vehicle has its own template, "03_DV" + bundleName
    ParentType parentType = ParentType::Root;
    ActivationType activationType = ActivationType::AlwaysActive;
    std::string activationKey;  // the checkbox's name in the game server's options

    bool IsEnabled() const;
    Ref<SceneObject> GetParent(const Ref<SceneObject>& root, const Ref<SceneObject>& body, const Ref<SceneObject>& turret) const;
};

// The special objects of each vehicle, under its id or under "all":
//     {"3": [{"bundleName": "Tree", "parentType": "Turret", "activationType": "OfferCheckboxes", "activationKey": "isNewYear"}]}
struct SpecialObjectsSettings {
    static constexpr const char* assetType = "json";
    static Shared<SpecialObjectsSettings> Load(const std::string& name);  // logs an error and returns null if it can't be used

    std::map<int, std::vector<SpecialObject>> objectsToVehicles;
    std::vector<SpecialObject> objectsToAll;

    std::vector<SpecialObject> GetObjectsByVehicleIdOrDefault(int vehicleId) const;  // those for all, and its own
};

namespace GameData {
inline std::map<std::string, bool> offerCheckboxes;  // by name; they show seasonal things on vehicles
void ReadOfferCheckboxes(const JsonPrefs& options);
}
