#pragma once

#include "engine/objects/Handler.h"
#include "game/foundation/events/EventRecord.h"
#include "game/shop/actions/ActionBoxType.h"

// What ActionBoxButtonClicked tells: the button for the selected entry of a shop was tapped. The shop locks that button until its request
// is answered; both actions may be empty.
struct ActionBoxClick {
    ActionBoxType type = ActionBoxType::None;
    Handler<> lock, unlock;
    EVENT_RECORD(ActionBoxClick, EventInfo_U)
};
