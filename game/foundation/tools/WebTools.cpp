#include "game/foundation/tools/WebTools.h"

#include "engine/device/Log.h"

void WebTools::LogToConsole(const std::string& param) {
#ifndef NDEBUG
    Log::Info(param);
#endif
}
