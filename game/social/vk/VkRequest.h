#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/web/WebRequest.h"

namespace Vkontakte {
// A call to VK's web API on behalf of the logged-in user.
struct VkRequest {
    using Parameters = std::vector<std::pair<std::string, std::string>>;
    static constexpr int retriesCount = 5;  // attempts, a second apart

    std::string methodName;  // "users.get"
    Parameters methodParameters;

    WebRequest CreateWWW() const;
    Task<std::optional<std::string>> Start() const;  // the answer, even if it is an "error"; none if all attempts failed
};
}
