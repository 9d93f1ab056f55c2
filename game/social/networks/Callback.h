#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Handler.h"
#include "game/foundation/tools/Json.h"

ENUM(CallbackType, UNKNOWN, DISPOSABLE, PERMANENT)  // disposable callbacks take one answer, permanent ones any number

// A call to the web page that is waiting for an answer. The page refers to it by its id.
struct Callback {
    static constexpr long long UNSET_HTML_EVENT_ID = -100;

    Handler<const Json&, Callback&> action;         // the answer is null if the page sent none
    long long mailruEventId = UNSET_HTML_EVENT_ID;  // the call's id on Moimir's page; spare: nothing reads it
    CallbackType type = CallbackType::UNKNOWN;
    const long long id = idCounter++;  // kept when the callback is reused

    void Reset() {
        action = nullptr;
        mailruEventId = UNSET_HTML_EVENT_ID;
        type = CallbackType::UNKNOWN;
    }

private:
    static inline long long idCounter = 0;
};
