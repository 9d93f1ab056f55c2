#pragma once
#include <functional>
#include <memory>
#include <string>

#include "servers/http/HttpMessages.h"

struct HttpSettings {
    std::string address = "127.0.0.1";
    int port = 0;  // 0 takes any free one
    int threads = 4;
    int mostConnections = 50000;  // fewer where the system allows fewer open files

    size_t longestBody = 1 << 20;       // a longer one gets status 413
    size_t connectionMemory = 8192;     // bytes that each connection holds; a request's address and headers must fit in
    double secondsToFirstRequest = 10;  // until its headers have arrived
    double secondsToNextRequest = 60;   // after an answer
    double secondsToTransfer = 30;      // for a request's body, and for an answer
};

// Serves HTTP from construction on. It is event-driven, so a connection costs no thread. Connections that exceed their time are closed.
class HttpServer {
public:
    // Both are called on the server's few threads, several at a time, and hold up other connections while they run. A handler that has to
    // wait uses the second form and keeps `reply` for later. Exceptions are logged and answered with status 500.
    using Handler = std::function<HttpResponse(const HttpRequest& request)>;
    using LateHandler = std::function<void(HttpRequest request, HttpReply reply)>;

    // Throws if the port is taken.
    HttpServer(const HttpSettings& settings, Handler handler);
    HttpServer(const HttpSettings& settings, LateHandler handler);
    ~HttpServer();  // waits for the replies that are still outstanding

    int Port() const;

private:
    class Daemon;
    std::unique_ptr<Daemon> daemon;
};
