/*
 * Fetches a picture in two requests, one for its address and one for the picture itself. A request
 * that reports an error leaves the picture empty, and Run still calls its handler, so that those
 * who wait get an answer.
 */
#include "game/gui/avatars/DownloadTask.h"

#include <map>

#include "engine/web/WebAddress.h"
#include "engine/web/WebRequest.h"
#include "game/foundation/tools/DT.h"
#include "game/link/requests/HttpManager.h"

namespace SocialNetworks::Avatars {
// An address is short text, so 4096 bytes are enough. A picture may take 2 << 20 bytes, which is 2
// MiB.
static constexpr WebLimits addressLimits{.seconds = 10, .bytes = 4096}, pictureLimits{.seconds = 20, .bytes = 2 << 20};

// Returns an empty string on failure, which makes Run skip the download. `uid` is taken by value,
// since a coroutine can outlive a reference passed to it.
static ::Task<std::string> AskForAddress(SocialPlatform platform, std::string uid) {
    using enum SocialPlatform;
    static const std::map<SocialPlatform, std::string> names = {
        {Facebook, "fb"}, {Vkontakte, "vk"}, {Odnoklassniki, "ok"}, {Mail, "mailru"}};
    // A platform without a name here, such as Undefined, causes no request.
    if (!names.contains(platform)) co_return "";

    const std::string address =
        Http::Manager::CurrentServer() + "/billing/" + names.at(platform) + "/avatar/" + WebAddress::PathSegment(uid);
    const auto request = WebRequest::Get(address, {}, addressLimits);
    co_await request;
    if (request.Error().empty() && WebAddress::IsOnWeb(request.Body())) co_return request.Body();
    DT::Log("Getting avatar URL {0} failed: {1}.", address, request.Error().empty() ? "the answer is no web address" : request.Error());
    co_return "";
}

Routine DownloadTask::Run() {
    Image picture;
    if (const std::string address = co_await AskForAddress(m_avatarRecord->Platform, m_avatarRecord->Uid); !address.empty()) {
        const auto request = WebRequest::Get(address, {}, pictureLimits);
        co_await request;
        if (request.Error().empty() && !request.Body().empty())
            picture = Image::Decode(std::as_bytes(std::span(request.Body())));
        else
            DT::Log("Downloading {0} failed: {1}.", address, request.Error());
    }
    // This must come before the record is released, because the handler reads the cell's index
    // from it. It runs after a failure too, so that the Registry can give up the cell and notify
    // its subscribers.
    OnAvatarLoaded(*m_avatarRecord, picture);
    m_avatarRecord = nullptr;  // its cell in the atlas is free again, unless somebody shows the picture
}
}
