#include "servers/gameserver/HttpServer.h"

#include <stdexcept>

static const char* const signatureHeader = "X-SIGNATURE";
constexpr size_t longestBody = 1 << 20;

HttpServer::HttpServer(GameServer& game, const Translations& translations) {
    // A request holds its thread while it waits for the disk, and a connection keeps it for a moment in case more comes.
    http.new_task_queue = [] { return new httplib::ThreadPool(128); };
    http.set_keep_alive_max_count(1000);
    http.set_keep_alive_timeout(2);
    http.set_tcp_nodelay(true);
    // A port that another program answers on is taken; the library's own options would share it.
    http.set_socket_options([](socket_t socket) {
        int on = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    });
    http.set_payload_max_length(longestBody);
    http.set_exception_handler([](const httplib::Request&, httplib::Response& response, std::exception_ptr) { response.status = 500; });

    // Reading the body here avoids the library's own reading of forms, which ends at 8 KB.
    http.Post(".*", [&](const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read) {
        std::string body;
        if (!read([&](const char* data, size_t length) {
                body.append(data, length);
                return body.size() <= longestBody;  // it may have come compressed
            })) {
            response.status = 413;
            return;
        }
        auto answer = game.Answer(request.path, request.get_header_value(signatureHeader), body);
        if (!answer) {
            response.status = 403;
            return;
        }
        response.set_header(signatureHeader, answer->signature);
        response.set_content(answer->body, "application/json");
    });

    http.Get("/options/photon", [&](const httplib::Request&, httplib::Response& response) {
        response.set_content(Json{{"region", game.TheSettings().realtimeRegion}}.dump(), "application/json");
    });
    http.Get(R"(/translations/[^/]+/client\.([a-z]{2})\.json)", [&](const httplib::Request& request, httplib::Response& response) {
        if (auto* texts = translations.Find(request.matches[1].str()))
            response.set_content(*texts, "application/json");
        else
            response.status = 404;
    });
}

int HttpServer::Bind(const std::string& address, int port) {
    int bound = port ? (http.bind_to_port(address, port) ? port : -1) : http.bind_to_any_port(address);
    if (bound < 0) throw std::runtime_error("port " + std::to_string(port) + " of " + address + " is taken");
    http.QueueMore();
    return bound;
}

void HttpServer::Run() {
    http.listen_after_bind();
}
