#include "game/hangar/stage/TouchableAreaChanger.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(TouchableAreaChanger, Component)

void TouchableAreaChanger::Tell() {
    Dispatcher::Send(EventId::TouchableAreaChanged);
}
