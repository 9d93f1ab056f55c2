#pragma once

#include "engine/device/Log.h"
#include "engine/input/InputScript.h"

#include <mutex>

// What an input file can do besides pressing keys and moving fingers: check the screen or the log, take a picture, wait for another
// program's script, end the program. content/input/README.md describes the commands.
class ScriptVerbs {
public:
    ScriptVerbs();

    InputScript::Verbs All();  // valid while this object exists

private:
    std::string Logged(const std::string& part);
    std::string PointAt(const std::string& widget);

    std::optional<Vec2> lastPlace;  // where the widget was at the last try; the script points at it once it stands still

    std::mutex mutex;
    std::vector<std::string> unread;  // log lines since the last expected one
    Log::Listener listener;
};
