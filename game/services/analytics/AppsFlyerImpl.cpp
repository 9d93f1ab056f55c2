#include "game/services/analytics/AppsFlyerImpl.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(AppsFlyerImpl, Component)

void AppsFlyerImpl::WhenWoken() {
    if (Instance) return Destroy();
    Instance = this;
    object.KeepAcrossScenes();
}

void AppsFlyerImpl::TrackRichEvent(const std::string& name, const std::map<std::string, std::string>& values) {
    if (!Instance) return DT::LogError("AppsFlyerImpl.TrackRichEvent(). Instance == NULL!!! The event {0} cannot be sent.", name);
    std::string told;
    for (const auto& [key, value] : values) told += " " + key + "=" + value;
    DT::Log("TrackRichEvent, {0}\neventValues ={1}", name, told);
}
