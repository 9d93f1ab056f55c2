#include "game/services/ads/TapjoyHangar.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(TapjoyHangar, Component)

void TapjoyHangar::WhenWoken() {
    Instance = this;
}
