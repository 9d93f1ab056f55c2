#pragma once

#include "engine/device/Log.h"
#include "engine/input/InputScript.h"

#include <mutex>

// What a file of input can do beyond keys and fingers: expect something of the screen or the log, take a picture, meet another
// program's script, end. content/input/README.md describes the lines.
class ScriptVerbs {
public:
    ScriptVerbs();

    InputScript::Verbs All();  // they work while this object lives

private:
    std::string Logged(const std::string& part);
    std::string PointAt(const std::string& widget);

    std::optional<Vec2> lastPlace;  // where the widget was at the last try: it is pointed at once it stands still

    std::mutex mutex;
    std::vector<std::string> unread;  // the log since the last line that was expected
    Log::Listener listener;
};
