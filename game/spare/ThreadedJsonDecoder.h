#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/foundation/tools/Json.h"

namespace Http {
// Spare: parses JSON that would take too long for one frame, on another thread.
class ThreadedJsonDecoder : public Component {
public:
    using Callback = Handler<const Json&, const std::string&>;  // the data, or null and the parser's error

    static void Decode(std::string json, Callback callback);

    void WhenWoken() override;

private:
    Routine Decoding(std::string json, Callback callback);

    static inline Ref<ThreadedJsonDecoder> instance;  // created on first use
};
}
