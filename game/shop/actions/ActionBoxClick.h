#pragma once

#include "engine/objects/Handler.h"
#include "game/foundation/events/EventRecord.h"
#include "game/shop/actions/ActionBoxType.h"

// What ActionBoxButtonClicked tells: the button for the selected entry of a shop was tapped. The shop calls `lock` when it sends its
// request and `unlock` when that is answered, so that the button can't be tapped meanwhile; both may be empty.
struct ActionBoxClick {
    ActionBoxType type = ActionBoxType::None;
    Handler<> lock, unlock;
    EVENT_RECORD(ActionBoxClick, EventInfo_U)
};
