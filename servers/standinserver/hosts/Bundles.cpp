#include <fstream>
#include <iterator>

#include "servers/standinserver/StandInServer.h"
#include "servers/standinserver/hosts/Hosts.h"

namespace fs = std::filesystem;

static const std::string folder = "/bundles/";

// Serves only what is in a platform's folder, because the catalogues lie beside those. Each platform has a manifest of the same
// name: "Linux/Linux".
static bool IsBundleFile(const fs::path& content, const fs::path& name) {
    if (content.empty() || name.empty() || name.is_absolute() || name.native().find("..") != std::string::npos) return false;
    const fs::path platform = *name.begin();
    std::error_code unreadable;
    return fs::is_regular_file(content / platform / platform, unreadable) && fs::is_regular_file(content / name, unreadable);
}

void AddBundles(StandInServer& server) {
    server.On("GET", folder, [&server](const HttpRequest& request) {
        const std::string name = request.path.substr(folder.size());
        if (!IsBundleFile(server.content, name)) throw StandInServer::Refusal(404, "there is no such bundle");
        server.NoteReceived("bundles", "download", {{"name", name}});
        std::ifstream file(server.content / name, std::ios::binary);
        return HttpResponse{200, "application/octet-stream", {std::istreambuf_iterator<char>(file), {}}};
    });
}
