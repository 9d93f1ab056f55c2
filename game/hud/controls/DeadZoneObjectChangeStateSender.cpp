#include "game/hud/controls/DeadZoneObjectChangeStateSender.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(DeadZoneObjectChangeStateSender, Component, objRenderer)

void DeadZoneObjectChangeStateSender::WhenWoken() {
    if (!objRenderer) objRenderer = object.Get<ObjectRenderer>();
}

Rect DeadZoneObjectChangeStateSender::GetDeadZone() {
    if (objRenderer) return MiscTools::GetScreenRectOfRenderer(objRenderer);
    DT::LogError("Dead zone Renderer is undefined for object {0}", MiscTools::GetFullTransformName(&object));
    return {};
}

void DeadZoneObjectChangeStateSender::Send(bool shown) {
    Dispatcher::Send(EventId::DeadZoneObjectStateChanged, EventInfo_U({Ref<IDeadZone>(this), shown}));
}
