#pragma once

#include "engine/objects/Handler.h"
#include "game/foundation/events/EventRecord.h"
#include "game/shop/actions/ActionBoxType.h"

// The player has tapped the button for the selected item of a shop. The shop calls `lock` when it sends its request and `unlock` when the
// response arrives, so that the button can't be tapped in between. Both may be empty.
struct ActionBoxClick {
    ActionBoxType type = ActionBoxType::None;
    Handler<> lock, unlock;
    EVENT_RECORD(ActionBoxClick, EventInfo_U, ActionBoxButtonClicked)
};
