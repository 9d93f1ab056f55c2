#pragma once

#include <optional>
#include <string>

// The phone's own game service, where players sign in. None is linked in yet, so nobody ever is.
namespace GooglePlayGames {
inline std::optional<std::string> SignedInPlayer() {
    return {};
}
}
