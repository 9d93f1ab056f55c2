#include "game/battle/course/BrokenScenery.h"

#include "engine/data/SceneClass.h"
#include "engine/net/RealtimeClient.h"
#include "engine/objects/Scenes.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/world/crash/CrashableObjectBase.h"

SCENE_CLASS(BrokenScenery, Component)

void BrokenScenery::BeforeFirstFrame() {
    // Without bots, a room never closes, and friends begin their next battle there. It begins on a map that is whole.
    if (!GameData::isBotsEnabled) return;
    scenery = Scenes::FindAll<CrashableObjectBase>(/*hiddenToo=*/true);
    Run(Watch());
}

// Begins as soon as the player is in the room. Otherwise, broken things would vanish after the player's vehicle has appeared.
Routine BrokenScenery::Watch() {
    constexpr double interval = 2;  // seconds; longer than other players' vehicles are shown late
    while (!Realtime().CurrentRoom()) co_await NextFrame;
    CallEvery(interval, &BrokenScenery::Compare);
}

// The list has a 1 for each broken thing, and ends with the last one. What is new in it may be about to break here, too, when the vehicle
// that did it gets there.
void BrokenScenery::Compare() {
    if (!Realtime().CurrentRoom()) return;
    const std::string published = RoomProperties::Here().BrokenScenery();
    const std::string old = std::exchange(lastPublished, published).value_or(published);
    std::string broken;
    for (size_t i = 0; i < scenery.size(); ++i) {
        if (scenery[i] && i < old.size() && old[i] == '1') scenery[i]->ShowBroken();
        if (!scenery[i] || scenery[i]->IsCrashed()) broken.append(i - broken.size(), '0') += '1';
    }
    if (Realtime().IsMaster() && broken != published && !Realtime().IsUnderWay(RoomKey::brokenScenery))
        Realtime().SetRoomProperties({{RoomKey::brokenScenery, broken}});
}
