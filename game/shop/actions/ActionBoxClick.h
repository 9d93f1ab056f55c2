#pragma once

#include "engine/objects/Handler.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/shop/actions/ActionBoxType.h"

// The payload of ActionBoxButtonClicked. While a shop's request is out it locks the tapped button; both actions may be empty.
struct ActionBoxClick {
    ActionBoxType type = ActionBoxType::None;
    Handler<> lock, unlock;

    EventInfo_U ToEventInfo() const { return EventInfo_U({static_cast<int>(type), lock, unlock}); }
    static ActionBoxClick From(EventInfo* info) {
        const auto& items = *info->As<EventInfo_U>();
        return {static_cast<ActionBoxType>(items[0].As<int>()), items[1].As<Handler<>>(), items[2].As<Handler<>>()};
    }
};
