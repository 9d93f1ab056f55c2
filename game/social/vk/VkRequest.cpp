/*
 * Posts an API call as a web form and repeats it until an attempt ends without a request error or
 * the attempts run out.
 */
#include "game/social/vk/VkRequest.h"

#include "game/foundation/tools/DT.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/vk/VKSdk.h"

namespace Vkontakte {
WebRequest VkRequest::CreateWWW() const {
    WebForm form;
    // A copy, so the call itself stays unchanged for the next attempt, while the token is read
    // afresh each time.
    form.fields = methodParameters;
    form.Add("access_token", VKSdk::getAccessToken());
    form.Add("v", VKSdk::APIVersion);
    return WebRequest::Post(NetworkTools::Address("vkApi") + "/method/" + methodName, form, {}, {.seconds = 5, .bytes = 4 << 20});
}

// The call is taken by value, because Start may be used on a temporary that is gone before the
// answer comes. If five attempts each use up their 5 seconds, the pauses bring the wait to 30
// seconds.
static Task<std::optional<std::string>> Attempt(VkRequest call) {
    for (int attempt = 0; attempt < VkRequest::retriesCount; ++attempt) {
        const WebRequest request = call.CreateWWW();
        co_await request;
        if (request.Error().empty()) co_return request.Body();
        DT::LogError("VkRequest error: {0}", request.Error());
        co_await RealSeconds(1);
    }
    co_return std::nullopt;
}

Task<std::optional<std::string>> VkRequest::Start() const {
    return Attempt(*this);
}
}
