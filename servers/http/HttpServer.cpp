#include "servers/http/HttpServer.h"

#include <arpa/inet.h>
#include <microhttpd.h>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <cassert>
#include <cctype>
#include <cerrno>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <stdexcept>
#include <system_error>

#include "engine/net/JournalMarks.h"
#include "servers/http/Deadlines.h"

namespace {

// One request, from its headers to its answer.
struct Exchange {
    MHD_Connection* connection = nullptr;
    HttpRequest request;
    bool tooLong = false;
    bool handedOver = false;  // to a handler that answers later

    std::mutex mutex;  // guards what follows: the answer may come from any thread
    std::optional<HttpResponse> response;
    bool suspended = false;  // until the answer comes; at most once

    void Answer(HttpResponse answer) {
        std::lock_guard lock(mutex);
        if (response) return;
        response = std::move(answer);
        if (suspended) MHD_resume_connection(connection);
    }
};

// Shared by all copies of one HttpReply.
struct OwedReply {
    explicit OwedReply(std::shared_ptr<Exchange> exchange) : exchange(std::move(exchange)) {}
    ~OwedReply() { exchange->Answer({500}); }  // if nobody has answered
    std::shared_ptr<Exchange> exchange;
};

int Listen(const std::string& address, int port) {
    addrinfo wanted = {.ai_flags = AI_PASSIVE | AI_NUMERICSERV, .ai_socktype = SOCK_STREAM}, *found = nullptr;
    if (getaddrinfo(address.c_str(), std::to_string(port).c_str(), &wanted, &found)) throw std::runtime_error(address + " is no address");
    int listener = socket(found->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0), on = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);  // a restarted server gets its port back at once
    bool listens = bind(listener, found->ai_addr, found->ai_addrlen) == 0 && listen(listener, SOMAXCONN) == 0;
    const std::error_code reason(errno, std::generic_category());
    freeaddrinfo(found);
    if (listens) return listener;
    close(listener);
    throw std::runtime_error("port " + std::to_string(port) + " of " + address + ": " + reason.message());
}

int PortOf(int listener) {
    sockaddr_in6 address{};  // the port has the same offset in both address families
    socklen_t size = sizeof address;
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin6_port);
}

// Raises the limit on open files as far as the system allows, and leaves some of them for the rest of the program.
unsigned AllowedConnections(int wanted) {
    constexpr rlim_t otherFiles = 256;
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
    return unsigned(std::min(rlim_t(wanted), std::max(files.rlim_cur, 2 * otherFiles) - otherFiles));
}

int SocketOf(MHD_Connection* connection) {
    return MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
}

MHD_Result KeepValue(void* kept, MHD_ValueKind kind, const char* key, size_t keySize, const char* value, size_t valueSize) {
    auto& request = *static_cast<HttpRequest*>(kept);
    std::string name(key, keySize);
    if (kind == MHD_HEADER_KIND) std::ranges::transform(name, name.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    (kind == MHD_HEADER_KIND ? request.headers : request.query).try_emplace(std::move(name), value ? value : "", valueSize);
    return MHD_YES;
}

// The client's address. For IPv6 it is only the network, the first 8 bytes, because whoever has one such address has countless others.
std::string SenderOf(MHD_Connection* connection, const HttpRequest& request) {
    const sockaddr* peer = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CLIENT_ADDRESS)->client_addr;
    char text[INET6_ADDRSTRLEN] = "";
    const socklen_t size = peer->sa_family == AF_INET6 ? sizeof(sockaddr_in6) : sizeof(sockaddr_in);
    getnameinfo(peer, size, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
    std::string address = text;
    const auto strip = [&] { address.erase(0, address.starts_with("::ffff:") ? 7 : 0); };  // the prefix of an IPv4 address in IPv6 notation
    strip();
    if (address.starts_with("127.") || address == "::1") address = request.Header("x-real-ip");  // a proxy names its client there
    strip();
    in6_addr parts{};
    if (inet_pton(AF_INET6, address.c_str(), &parts) == 1) return std::string(reinterpret_cast<const char*>(&parts), 8);
    return address;
}

}

class HttpServer::Daemon {
public:
    Daemon(const HttpSettings& settings, LateHandler handler);
    ~Daemon();
    int port = 0;

private:
    // Called by the library.
    static void OnConnection(void* self, MHD_Connection* connection, void**, MHD_ConnectionNotificationCode event);
    static MHD_Result OnRequest(void* self, MHD_Connection* connection, const char* path, const char* method, const char*, const char* data,
                                size_t* size, void** kept);
    static void OnCompleted(void* self, MHD_Connection* connection, void** kept, MHD_RequestTerminationCode);

    MHD_Result Begin(Exchange& exchange);
    MHD_Result HandOver(const std::shared_ptr<Exchange>& exchange);
    MHD_Result Send(MHD_Connection* connection, HttpResponse response);
    bool Owe();  // false when the server is stopping
    void Settle();

    HttpSettings settings;
    LateHandler handler;
    Deadlines deadlines;
    MHD_Daemon* library = nullptr;

    std::mutex mutex;  // guards what follows
    std::condition_variable answered;
    int owed = 0;  // requests that were handed over, and whose answers haven't been queued yet
    bool stopping = false;
};

HttpServer::Daemon::Daemon(const HttpSettings& settings, LateHandler handler) : settings(settings), handler(std::move(handler)) {
    assert(this->handler && settings.threads >= 1 && settings.port >= 0 && settings.port <= 65535);
    int listener = Listen(settings.address, settings.port);
    port = PortOf(listener);
    MHD_OptionItem options[] = {
        {MHD_OPTION_LISTEN_SOCKET, listener},
        {MHD_OPTION_THREAD_POOL_SIZE, settings.threads > 1 ? settings.threads : 0},  // 0: one thread, without a pool
        {MHD_OPTION_CONNECTION_LIMIT, AllowedConnections(settings.mostConnections)},
        {MHD_OPTION_CONNECTION_MEMORY_LIMIT, intptr_t(settings.connectionMemory)},
        {MHD_OPTION_NOTIFY_CONNECTION, reinterpret_cast<intptr_t>(&OnConnection), this},
        {MHD_OPTION_NOTIFY_COMPLETED, reinterpret_cast<intptr_t>(&OnCompleted), this},
        {MHD_OPTION_END},
    };
    library = MHD_start_daemon(MHD_USE_EPOLL_INTERNAL_THREAD | MHD_ALLOW_SUSPEND_RESUME, 0, nullptr, nullptr, OnRequest, this,
                               MHD_OPTION_ARRAY, options, MHD_OPTION_END);
    if (!library) throw std::runtime_error("the HTTP server doesn't start");
}

// The library can't be stopped while a connection is suspended.
HttpServer::Daemon::~Daemon() {
    std::unique_lock lock(mutex);
    stopping = true;
    answered.wait(lock, [&] { return owed == 0; });
    lock.unlock();
    MHD_stop_daemon(library);
}

bool HttpServer::Daemon::Owe() {
    std::lock_guard lock(mutex);
    if (!stopping) owed++;
    return !stopping;
}

void HttpServer::Daemon::Settle() {
    std::lock_guard lock(mutex);
    if (--owed == 0) answered.notify_one();
}

void HttpServer::Daemon::OnConnection(void* self, MHD_Connection* connection, void**, MHD_ConnectionNotificationCode event) {
    auto& daemon = *static_cast<Daemon*>(self);
    if (event == MHD_CONNECTION_NOTIFY_STARTED)
        daemon.deadlines.Set(SocketOf(connection), daemon.settings.secondsToFirstRequest);
    else
        daemon.deadlines.Clear(SocketOf(connection));
}

MHD_Result HttpServer::Daemon::OnRequest(void* self, MHD_Connection* connection, const char* path, const char* method, const char*,
                                         const char* data, size_t* size, void** kept) {
    auto& daemon = *static_cast<Daemon*>(self);

    // 1. The headers have arrived.
    if (!*kept) {
        auto exchange = std::make_shared<Exchange>();
        *kept = new std::shared_ptr<Exchange>(exchange);
        exchange->connection = connection;
        exchange->request = {method, path};
        return daemon.Begin(*exchange);
    }
    auto& exchange = *static_cast<std::shared_ptr<Exchange>*>(*kept);

    // 2. A piece of the body. Begin has refused bodies that were announced as too long; one of unknown length can only be
    //    refused at its end.
    if (*size) {
        std::string& body = exchange->request.body;
        exchange->tooLong |= body.size() + *size > daemon.settings.longestBody;
        if (!exchange->tooLong) body.append(data, *size);
        *size = 0;
        return MHD_YES;
    }
    if (exchange->tooLong) return daemon.Send(connection, {413});

    // 3. The request is complete; or its late answer has arrived, and the connection resumes.
    if (!exchange->handedOver) return daemon.HandOver(exchange);
    std::lock_guard lock(exchange->mutex);
    if (!exchange->response) return MHD_YES;
    exchange->handedOver = false;
    MHD_Result sent = daemon.Send(connection, std::move(*exchange->response));
    daemon.Settle();
    return sent;
}

void HttpServer::Daemon::OnCompleted(void* self, MHD_Connection* connection, void** kept, MHD_RequestTerminationCode) {
    auto& daemon = *static_cast<Daemon*>(self);
    std::unique_ptr<std::shared_ptr<Exchange>> exchange(static_cast<std::shared_ptr<Exchange>*>(std::exchange(*kept, nullptr)));
    if (exchange && (*exchange)->handedOver) daemon.Settle();  // the client left before its answer
    daemon.deadlines.Set(SocketOf(connection), daemon.settings.secondsToNextRequest);
}

MHD_Result HttpServer::Daemon::Begin(Exchange& exchange) {
    HttpRequest& request = exchange.request;
    MHD_get_connection_values_n(exchange.connection, MHD_ValueKind(MHD_HEADER_KIND | MHD_GET_ARGUMENT_KIND), KeepValue, &request);
    request.sender = SenderOf(exchange.connection, request);
    deadlines.Set(SocketOf(exchange.connection), settings.secondsToTransfer);
    size_t announced = std::strtoull(std::string(request.Header("content-length")).c_str(), nullptr, 10);
    return announced > settings.longestBody ? Send(exchange.connection, {413}) : MHD_YES;
}

MHD_Result HttpServer::Daemon::HandOver(const std::shared_ptr<Exchange>& exchange) {
    // 1. From now on the client waits for the server, so it has no deadline.
    if (!Owe()) return Send(exchange->connection, {503});
    deadlines.Clear(SocketOf(exchange->connection));
    try {
        auto owedReply = std::make_shared<OwedReply>(exchange);
        handler(std::move(exchange->request), [owedReply](HttpResponse response) { owedReply->exchange->Answer(std::move(response)); });
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s%s\n", errorMark, error.what());  // `owedReply` is gone, which answers with status 500
    }

    // 2. Until there is an answer, the connection is suspended, and its thread serves others.
    std::lock_guard lock(exchange->mutex);
    if (!exchange->response) {
        exchange->handedOver = exchange->suspended = true;
        MHD_suspend_connection(exchange->connection);
        return MHD_YES;
    }
    MHD_Result sent = Send(exchange->connection, std::move(*exchange->response));
    Settle();
    return sent;
}

MHD_Result HttpServer::Daemon::Send(MHD_Connection* connection, HttpResponse response) {
    deadlines.Set(SocketOf(connection), settings.secondsToTransfer);
    MHD_Response* sent = MHD_create_response_from_buffer(response.body.size(), response.body.data(), MHD_RESPMEM_MUST_COPY);
    if (!sent) return MHD_NO;
    if (!response.contentType.empty()) MHD_add_response_header(sent, "Content-Type", response.contentType.c_str());
    for (auto& [name, value] : response.headers) MHD_add_response_header(sent, name.c_str(), value.c_str());
    MHD_Result queued = MHD_queue_response(connection, unsigned(response.status), sent);
    MHD_destroy_response(sent);
    return queued;
}

HttpServer::HttpServer(const HttpSettings& settings, Handler handler)
    : HttpServer(settings, LateHandler([handler = std::move(handler)](HttpRequest request, HttpReply reply) { reply(handler(request)); })) {
}

HttpServer::HttpServer(const HttpSettings& settings, LateHandler handler)
    : daemon(std::make_unique<Daemon>(settings, std::move(handler))) {}

HttpServer::~HttpServer() = default;

int HttpServer::Port() const {
    return daemon->port;
}
