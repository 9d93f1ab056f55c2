#pragma once

#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/Format.h"

// Writes to the log: DT::LogError("Unknown map {0}", id). If a scene object comes before the text, its path is added. New code of the game
// uses this instead of the engine's Log::Error(text), because a line in the log is found more easily if its text is in one piece.
// The channels DT1 to DT6 do the same, but are silent unless switched on here. Use any of them to trace something.
struct DT {
    enum class Level { Log, Warning, Error };

    static constexpr bool debugsEnabled[] = {true, false, false, true, false, false, false};  // by channel; if [0] is false, all are on
    static inline bool useDebugPanelForLogging = false;                                       // shows the log on the screen instead

    template <class... A>
    static void Log(const A&... message) {
        Write(Level::Log, message...);
    }
    template <class... A>
    static void LogWarning(const A&... message) {
        Write(Level::Warning, message...);
    }
    template <class... A>
    static void LogError(const A&... message) {
        Write(Level::Error, message...);
    }

    static bool Passes(int channel) { return !debugsEnabled[0] || debugsEnabled[channel]; }

    template <class... A>
    static void Write(Level level, std::string_view messageText, const A&... parameters) {
        if constexpr (sizeof...(A) == 0)
            Write(level, Ref<SceneObject>(), std::string(messageText));
        else
            Write(level, Ref<SceneObject>(), Fill(messageText, {TextOf(parameters)...}));
    }
    template <class... A>
    static void Write(Level level, const Ref<SceneObject>& context, std::string_view messageText, const A&... parameters) {
        Write(level, context, sizeof...(A) == 0 ? std::string(messageText) : Fill(messageText, {TextOf(parameters)...}));
    }
    static void Write(Level level, const Ref<SceneObject>& context, std::string text);

private:
    static std::string Fill(std::string_view messageText, const std::vector<std::string>& parameters);
};

template <int channel>
struct DTChannel {
    template <class... A>
    static void Log(const A&... message) {
        if (DT::Passes(channel)) DT::Log(message...);
    }
    template <class... A>
    static void LogWarning(const A&... message) {
        if (DT::Passes(channel)) DT::LogWarning(message...);
    }
    template <class... A>
    static void LogError(const A&... message) {
        if (DT::Passes(channel)) DT::LogError(message...);
    }
};
using DT1 = DTChannel<1>;
using DT2 = DTChannel<2>;
using DT4 = DTChannel<4>;
using DT5 = DTChannel<5>;
using DT6 = DTChannel<6>;
struct DT3 : DTChannel<3> {
    // Spare: nothing calls these.
    template <class... A>
    static void LogColored(std::string_view messageText, std::string_view color, const A&... parameters) {
        Log("<color=" + std::string(color) + ">" + std::string(messageText) + "</color>", parameters...);
    }
};
