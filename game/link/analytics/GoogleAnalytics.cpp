/*
 * Keeps one component alive across scenes and forwards hits to the tracker that it started.
 */
#include "game/link/analytics/GoogleAnalytics.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(GoogleAnalytics, Component)

void GoogleAnalytics::WhenWoken() {
    // A second copy destroys itself before it could start the tracker again.
    if (Instance) return object.Destroy();
    Instance = this;
    object.KeepAcrossScenes();
    Tracker::Of(Tracker::Kind::Hits).Start({});  // this service needs no key
}

void GoogleAnalytics::Send(std::string hitType, Tracker::Values fields) {
    Tracker::Of(Tracker::Kind::Hits).Send(std::move(hitType), std::move(fields));
}
