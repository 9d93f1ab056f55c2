#include "game/services/ServiceSettings.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"

SCENE_RECORD(ServiceSettings::Field, name, value)
SCENE_RECORD(ServiceSettings::Service, name, fields)
SCENE_CLASS(ServiceSettings, Component, services)

static constexpr const char* advice = "Add it to the data of the settings' object.";

void ServiceSettings::WhenWoken() {
    if (Services) return object.Destroy();
    Services = this;
    object.KeepAcrossScenes();
}

ServiceSettings::Service* ServiceSettings::Find(ServiceSettingsKeys::Service name) {
    const auto found = std::ranges::find(services, name, &Service::name);
    if (found != services.end()) return &*found;
    DT::LogError("Service {0} doesn't exist in ServiceSettings! {1}", name, advice);
    return nullptr;
}

std::string ServiceSettings::Service::Value(ServiceSettingsKeys::Field field) const {
    const auto found = std::ranges::find(fields, field, &Field::name);
    if (found != fields.end()) return found->value;
    DT::LogError("Field {0} doesn't exist in ServiceSettings! {1}", field, advice);
    return {};
}

void ServiceSettings::Service::Value(ServiceSettingsKeys::Field field, std::string value) {
    const auto found = std::ranges::find(fields, field, &Field::name);
    if (found == fields.end()) throw std::out_of_range(ToString(name) + " has no field " + ToString(field));
    found->value = std::move(value);
}
