/*
 * Sends requests to the game server of the chosen region and hands each answer to one of two
 * callbacks. Choosing a region reads its server from the installation's settings; CreateRequest
 * then puts that server's URL before the path. StartAsyncRequest starts a coroutine that waits
 * frame by frame for the answer. Region, server, session token and request number are shared by
 * the whole program and don't depend on the manager object, which exists once and survives changes
 * of scene.
 */
#include "game/link/requests/HttpManager.h"

#include "engine/device/Log.h"
#include "engine/device/ServerSettings.h"
#include "engine/net/Digest.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/requests/HttpResponse.h"

namespace Http {
namespace {
// Set by WhenWoken, not by Instance, so a manager that is created in another way is found too.
Ref<Manager> instance;

struct Link {
    WorldRegion region = WorldRegion::Europe;
    Server server;
    std::string sessionToken;
    int requestNum = 0;
} link;

// Parses "https://host:port" from the installation's settings.
std::optional<Server> ReadServer(const ServerSettings::Region& settings) {
    const auto region = FromString<WorldRegion>(settings.region);
    const size_t colon = settings.gameServer.find("://");
    if (!region || colon == std::string::npos) {
        Log::Error("The settings name no usable game server for the region '" + settings.region + "'");
        return {};
    }
    // The three characters of "://" are skipped. The domain keeps its port and loses any slashes
    // at its end, so that paths can be appended uniformly.
    Server server{*region, settings.gameServer.substr(0, colon), settings.gameServer.substr(colon + 3), {}};
    while (server.domain.ends_with('/')) server.domain.pop_back();
    // The first letter of the region's name in lower case: "e" for Europe.
    server.netPostfix = Lowered(ToString(*region).substr(0, 1));
    return server;
}

// The parameters are taken by value because the coroutine outlives its caller: the request and
// both callbacks must still exist when the answer arrives.
Task<> Call(Shared<Request> request, Manager::WWWResultCallback success, Manager::WWWResultCallback failure) {
    const Shared<Response> response = co_await Manager::Send(request);
    const auto& callback = response->HaveErrors ? failure : success;
    // Just one callback runs, chosen by HaveErrors. If that one is missing, a failure goes to the
    // error log, and either outcome leaves a debug warning.
    if (callback) co_return callback(*response);
    if (response->HaveErrors) Log::Error("Request for " + request->Url + " failed! Error: " + response->error);
    Manager::dbgWarn("No callback called for " + request->Url);
}
}

Ref<Manager> Manager::Instance() {
    // Adding the component has to run WhenWoken, which sets the instance returned below.
    if (!instance) SceneObject::Create("HttpManager")->Add<Manager>();
    return instance;
}

void Manager::WhenWoken() {
    // A second manager removes its own object and leaves the first in charge.
    if (instance) return object.Destroy();
    instance = this;
    object.KeepAcrossScenes();
}

Shared<Request> Manager::CreateRequest(const std::string& path) {
    // The URL is fixed here, so a later change of region doesn't redirect a request that already
    // exists.
    return Shared<Request>::Make(CurrentServer() + path);
}

void Manager::StartAsyncRequest(const Shared<Request>& request, WWWResultCallback success, WWWResultCallback failure) {
    // Nobody waits for this task; the caller learns the outcome only through the callbacks.
    Call(request, std::move(success), std::move(failure));
}

Task<Shared<Response>> Manager::Send(Shared<Request> request) {
    const double start = Now::realTime;
    // The call is a local of the coroutine, so it lives until the answer has been read.
    const WebRequest call = request->CreateWWW();
    do co_await NextFrame;  // no callback runs inside the call that sends the request
    while (!call.Done());
    dbg("WWW wait done for " + request->Url + ", completed for " + TextOf(Now::realTime - start) + " seconds");
    co_return request->GetResponse();
}

WorldRegion Manager::Region() {
    return link.region;
}

void Manager::Region(WorldRegion region) {
    const auto server = GetServer(region);
    if (!server) Log::Error(Format("GetServer(). Cant get server with region {0}", region));
    link.region = region;
    // A region without a usable server still becomes the current one, with an empty server, so
    // that requests don't go on to the previous region's.
    link.server = server.value_or(Http::Server());
}

std::string Manager::CurrentServer() {
    return link.server.Url();
}
const std::string& Manager::Protocol() {
    return link.server.protocol;
}
const std::string& Manager::Server() {
    return link.server.domain;
}
const std::string& Manager::NetPostfix() {
    return link.server.netPostfix;
}

std::vector<Http::Server> Manager::GetAvailableServers() {
    std::vector<Http::Server> servers;
    for (const auto& settings : ServerSettings::Current().regions)
        if (auto server = ReadServer(settings); server && server->region != WorldRegion::Debug) servers.push_back(std::move(*server));
    return servers;
}

std::optional<Http::Server> Manager::GetServer(WorldRegion region) {
    const ServerSettings::Region* settings = ServerSettings::Current().Find(ToString(region));
    return settings ? ReadServer(*settings) : std::nullopt;
}

const std::string& Manager::SessionToken() {
    return link.sessionToken;
}
void Manager::SessionToken(const std::string& token) {
    link.sessionToken = token;
    // The log is told of each new token, so that it can treat it as secret.
    Log::KeepSecret(token);
}

int Manager::RequestNum() {
    return link.requestNum;
}
void Manager::RequestNum(int number) {
    link.requestNum = number;
}

std::string Manager::computeHash(const std::string& text) {
    return Digest({text});
}

bool Manager::IsDebugOutput() {
    // Either switch is enough: the local one or the one in the profile.
    return useDebugOutput || ProfileInfo::isServerLogsEnabled;
}

namespace {
// A phone's log cuts off longer messages.
constexpr size_t DEBUG_MESSAGE_MAX_LENGTH = 16300;

void LogInPieces(const std::string& text, void (*log)(std::string_view)) {
    if (!Manager::IsDebugOutput()) return;
    // A text of 40000 characters comes out as pieces of 16300, 16300 and 7400. An empty text logs
    // nothing.
    for (size_t begin = 0; begin < text.size(); begin += DEBUG_MESSAGE_MAX_LENGTH)
        log(std::string_view(text).substr(begin, DEBUG_MESSAGE_MAX_LENGTH));
}
}

void Manager::dbg(const std::string& text) {
    LogInPieces(text, Log::Info);
}
void Manager::dbgWarn(const std::string& text) {
    LogInPieces(text, Log::Warning);
}
}
