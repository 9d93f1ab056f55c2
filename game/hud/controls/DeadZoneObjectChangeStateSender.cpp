#include "game/hud/controls/DeadZoneObjectChangeStateSender.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(DeadZoneObjectChangeStateSender, Component, objRenderer)

void DeadZoneObjectChangeStateSender::WhenWoken() {
    if (!objRenderer) objRenderer = object.Get<ObjectRenderer>();
}

Rect DeadZoneObjectChangeStateSender::GetDeadZone() const {
    if (!objRenderer) {
        DT::LogError("Dead zone Renderer is undefined for object {0}", MiscTools::GetFullTransformName(&object));
        return {};
    }

    // Most controls also react to touches beside their pictures.
    Box zone = objRenderer->Bounds();
    const auto item = object.Get<ClickableItem>();
    if (const auto touched = item ? item->TouchArea() : std::nullopt)
        for (const Vec3 corner : {Vec3{touched->x, touched->y}, Vec3{touched->Right(), touched->Top()}})
            zone.Hold(object.World().Point(corner));
    const Vec2 least = Widgets::ToScreen({zone.min.x, zone.min.y}), most = Widgets::ToScreen({zone.max.x, zone.max.y});
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

void DeadZoneObjectChangeStateSender::Send(bool shown) {
    Dispatcher::Send(EventId::DeadZoneObjectStateChanged, DeadZoneChange{this, shown});
}
