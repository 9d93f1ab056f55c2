#include "servers/http/HttpServer.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <httplib.h>
#include <poll.h>
#include <unistd.h>

#include <cstdint>
#include <future>
#include <stdexcept>

static HttpResponse Echo(const HttpRequest& request) {
    if (request.path == "/broken") throw std::runtime_error("a handler's own fault");
    std::string seen = request.method + " " + request.path + " " + std::string(request.Query("q")) + " " + request.body;
    return {200, "text/plain", seen, {{"X-Seen", std::string(request.Header("x-sent"))}, {"X-From", request.sender}}};
}

TEST(HttpServer, CarriesRequestsWithinItsBounds) {
    HttpServer server({.longestBody = 100}, Echo);
    httplib::Client client("127.0.0.1", server.Port());
    auto answer = client.Post("/a%20b?q=1%262", {{"X-Sent", "yes"}, {"X-Real-IP", "192.0.2.1"}}, "body", "text/plain");
    EXPECT_EQ(answer->body, "POST /a b 1&2 body");
    EXPECT_EQ(answer->get_header_value("X-Seen"), "yes");
    EXPECT_EQ(answer->get_header_value("X-From"), "192.0.2.1");  // a proxy on this machine names the asker in X-Real-IP
    EXPECT_EQ(client.Get("/broken")->status, 500);

    auto inChunks = [](size_t, httplib::DataSink& sink) {
        sink.write(std::string(101, 'x').data(), 101);
        sink.done();
        return true;
    };
    EXPECT_EQ(client.Post("/", inChunks, "text/plain")->status, 413);
    EXPECT_THROW(HttpServer({.port = server.Port()}, Echo), std::runtime_error);
}

TEST(HttpServer, ServesOthersWhileAnAnswerIsOwed) {
    std::promise<HttpReply> kept;
    HttpServer server({.threads = 1}, [&](HttpRequest request, HttpReply reply) {
        if (request.path == "/late") kept.set_value(reply);
        if (request.path == "/now") reply({204});
    });
    auto status = [&](const char* path) { return httplib::Client("127.0.0.1", server.Port()).Get(path)->status; };
    auto late = std::async(std::launch::async, status, "/late");
    HttpReply reply = kept.get_future().get();
    EXPECT_EQ(status("/now"), 204);
    EXPECT_EQ(status("/forgotten"), 500);  // its reply was dropped unused
    reply({202});
    EXPECT_EQ(late.get(), 202);
}

TEST(HttpServer, ClosesWhatIsSilentOrDrips) {
    HttpServer server({.secondsToFirstRequest = 0.2, .secondsToTransfer = 0.2}, Echo);
    for (std::string start : {"", "GET / HTTP/1.1\r\nX: ", "POST / HTTP/1.1\r\nHost: a\r\nContent-Length: 9999\r\n\r\n"}) {
        int peer = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address = {AF_INET, htons(uint16_t(server.Port())), {htonl(INADDR_LOOPBACK)}};
        ASSERT_EQ(connect(peer, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        send(peer, start.data(), start.size(), MSG_NOSIGNAL);
        pollfd closed = {peer, POLLIN};
        // Sends nothing more on the silent connection, and a byte every 50 ms on the others, until the server closes it.
        for (int drop = 0; drop < 500 && poll(&closed, 1, 50) == 0; drop++) send(peer, "x", start.empty() ? 0 : 1, MSG_NOSIGNAL);
        char byte;
        EXPECT_TRUE(closed.revents && recv(peer, &byte, 1, 0) <= 0) << start;
        close(peer);
    }
}
