#include "game/foundation/tools/DT.h"

#include "engine/device/Log.h"
#include "game/foundation/tools/DebugPanel.h"

void DT::Write(Level level, const Ref<SceneObject>& context, std::string text) {
    if (useDebugPanelForLogging) return DebugPanel::Log(std::move(text));
    if (context) text += " ('" + context->Path() + "')";
    switch (level) {
        case Level::Log:
            return ::Log::Info(text);
        case Level::Warning:
            return ::Log::Warning(text);
        case Level::Error:
            return ::Log::Error(text);
    }
}

std::string DT::Fill(std::string_view messageText, const std::vector<std::string>& parameters) {
    try {
        return Format(messageText, parameters);
    } catch (const std::invalid_argument&) {
        // A faulty message must never stop the code that logs it.
        std::string text(messageText);
        for (const std::string& parameter : parameters) text += " " + parameter;
        return text;
    }
}
