#pragma once

#include "engine/objects/Handler.h"
#include "game/foundation/events/EventRecord.h"
#include "game/shop/actions/ActionBoxType.h"

// The payload of ActionBoxButtonClicked. While a shop's request is out it locks the tapped button; both actions may be empty.
struct ActionBoxClick {
    ActionBoxType type = ActionBoxType::None;
    Handler<> lock, unlock;
    EVENT_RECORD(ActionBoxClick, EventInfo_U)
};
