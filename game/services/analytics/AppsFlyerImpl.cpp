#include "game/services/analytics/AppsFlyerImpl.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/device/ServerSettings.h"
#include "engine/platform/Tracker.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(AppsFlyerImpl, Component, appId)

void AppsFlyerImpl::WhenWoken() {
    if (Instance) return Destroy();
    Instance = this;
    object.KeepAcrossScenes();
    Tracker::Of(Tracker::Kind::Attribution)
        .Start({.key = ServerSettings::Current().Service("attributionKey"), .appId = appId, .debug = Device::DebugBuild()});
}

void AppsFlyerImpl::TrackRichEvent(const std::string& name, const Values& values) {
    if (!Instance) return DT::LogError("AppsFlyerImpl.TrackRichEvent(). Instance == NULL!!! The event {0} cannot be sent.", name);
    std::string list;
    for (const auto& [key, value] : values) list += (list.empty() ? "" : ", ") + key + "=" + value;
    DT::Log("TrackRichEvent, {0}\neventValues = {1}", name, list);
    Tracker::Of(Tracker::Kind::Attribution).Send(name, {values.begin(), values.end()});
}
