#include "game/hud/modules/PingShow.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/net/RealtimeClient.h"
#include "game/foundation/tools/Format.h"

SCENE_CLASS(PingShow, Component, textMesh)

void PingShow::WhenWoken() {
    if (!Device::DebugBuild()) return object.Active(false);
    CallEvery(1, &PingShow::Show);
}

void PingShow::Show() {
    textMesh->text = Realtime().IsConnected() ? Format("PING: {0}", Realtime().RoundTripTime()) : "";
}
