#include "servers/standinserver/StandInServer.h"

#include <sstream>

#include "engine/base/UrlCode.h"
#include "servers/standinserver/hosts/Hosts.h"

static constexpr size_t mostRemembered = 20000;  // entries; older ones are forgotten

static std::string TextOf(const StandInServer::Json& json) {
    return json.dump(-1, ' ', false, StandInServer::Json::error_handler_t::replace);
}

StandInServer::StandInServer(std::filesystem::path dataFolder, std::filesystem::path contentFolder)
    : data(std::move(dataFolder)), content(std::move(contentFolder)), notary(data / "secret") {
    On("GET", "/received", [this](const HttpRequest&) { return ListReceived(); });
    AddHosts(*this);
}

void StandInServer::On(const std::string& method, const std::string& path, Route route) {
    if (!routes.emplace(method + " " + path, std::move(route)).second) throw std::logic_error("two hosts answer " + path);
}

const StandInServer::Route* StandInServer::Find(const HttpRequest& request) const {
    // Try the path itself, then the folders above it, from the innermost outwards.
    for (std::string key = request.method + " " + request.path;;) {
        if (const auto found = routes.find(key); found != routes.end()) return &found->second;
        const size_t slash = key.rfind('/', key.size() - 2);
        if (slash == key.npos) return nullptr;
        key.resize(slash + 1);
    }
}

HttpResponse StandInServer::Answer(const HttpRequest& request) try {
    const std::lock_guard lock(mutex);
    const Route* route = Find(request);
    if (!route) throw Refusal(404, "no host answers here");
    return (*route)(request);
} catch (const Refusal& refusal) {
    return Reply({{"error", refusal.what()}}, refusal.status);
} catch (const Json::exception&) {
    return Reply({{"error", "not the JSON that was expected"}}, 400);
}

void StandInServer::NoteReceived(const std::string& host, const std::string& what, Json details) {
    if (received.size() == mostRemembered) received.pop_front();
    received.push_back(TextOf({{"host", host}, {"what", what}, {"details", std::move(details)}}));
}

// A JSON list with one entry per line, so that line-based tools can read it, too.
HttpResponse StandInServer::ListReceived() const {
    std::string list;
    for (const std::string& entry : received) list += (list.empty() ? "\n" : ",\n") + entry;
    return {200, "application/json", "[" + list + "\n]\n"};
}

HttpResponse StandInServer::Reply(const Json& body, int status) {
    return {status, "application/json", TextOf(body)};
}

std::string StandInServer::Field(const HttpRequest& request, const std::string& name) {
    std::istringstream form(request.body);
    for (std::string pair; std::getline(form, pair, '&');)
        if (pair.starts_with(name + "=")) {
            if (auto value = UrlDecoded(std::string_view(pair).substr(name.size() + 1))) return *value;
            throw Refusal(400, name + " has a broken percent code");
        }
    return std::string(request.Query(name));
}

std::string StandInServer::Required(const HttpRequest& request, const std::string& name) {
    std::string value = Field(request, name);
    if (value.empty()) throw Refusal(400, name + " is missing");
    return value;
}
