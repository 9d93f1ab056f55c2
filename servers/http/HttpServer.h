#pragma once
#include <functional>
#include <memory>
#include <string>

#include "servers/http/HttpMessages.h"

struct HttpSettings {
    std::string address = "127.0.0.1";
    int port = 0;  // 0 for any free one
    int threads = 4;
    int mostConnections = 50000;  // fewer where the system allows fewer open files

    size_t longestBody = 1 << 20;       // a longer one gets status 413
    size_t connectionMemory = 8192;     // bytes that each connection holds; a request's address and headers must fit in
    double secondsToFirstRequest = 10;  // until its headers have come
    double secondsToNextRequest = 60;   // from one answer on
    double secondsToTransfer = 30;      // for a request's body, and for an answer
};

// Serves HTTP from its construction on. It waits on events, so a connection costs no thread; one that is over its time is closed.
class HttpServer {
public:
    // Both are called on one of the server's few threads, several at a time, and hold up other connections while they run.
    // What has to wait takes the second form, and keeps `reply` for later. An exception is logged and answered with status 500.
    using Handler = std::function<HttpResponse(const HttpRequest& request)>;
    using LateHandler = std::function<void(HttpRequest request, HttpReply reply)>;

    // Throws when the port is taken.
    HttpServer(const HttpSettings& settings, Handler handler);
    HttpServer(const HttpSettings& settings, LateHandler handler);
    ~HttpServer();  // waits for the replies that are still owed

    int Port() const;

private:
    class Daemon;
    std::unique_ptr<Daemon> daemon;
};
