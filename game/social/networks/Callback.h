#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Handler.h"
#include "game/options/Json.h"

ENUM(CallbackType, UNKNOWN, DISPOSABLE, PERMANENT)  // a disposable one takes one answer, a permanent one any number

// A call to the web page that awaits its answer. The page names it by its id.
struct Callback {
    static constexpr long long UNSET_HTML_EVENT_ID = -100;

    Handler<const Json&, Callback&> action;         // the answer is null where the page sent none
    long long mailruEventId = UNSET_HTML_EVENT_ID;  // what the page of Moimir calls the call
    CallbackType type = CallbackType::UNKNOWN;
    const long long id = idCounter++;  // kept when it is used again

    void Reset() {
        action = nullptr;
        mailruEventId = UNSET_HTML_EVENT_ID;
        type = CallbackType::UNKNOWN;
    }

private:
    static inline long long idCounter = 0;
};
