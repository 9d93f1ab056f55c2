#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/web/WebRequest.h"

namespace Vkontakte {
// A call of VK's web API, for the user who is logged in.
struct VkRequest {
    using Parameters = std::vector<std::pair<std::string, std::string>>;
    static constexpr int retriesCount = 5;  // attempts, a second apart

    std::string methodName;  // "users.get"
    Parameters methodParameters;

    WebRequest CreateWWW() const;
    Task<std::optional<std::string>> Start() const;  // the answer, also one that names an "error"; none when all attempts have failed
};
}
