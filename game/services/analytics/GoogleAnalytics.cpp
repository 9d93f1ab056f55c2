#include "game/services/analytics/GoogleAnalytics.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(GoogleAnalytics, Component)

void GoogleAnalytics::WhenWoken() {
    if (Instance) return Destroy();
    Instance = this;
    object.KeepAcrossScenes();
}

void GoogleAnalytics::Send(const std::string& hit) {
    DT::Log("Analytics: {0}", hit);
}
