#include "engine/device/Files.h"
#include "engine/objects/Coroutine.h"
#include "engine/objects/Frame.h"
#include "engine/web/FileDownload.h"
#include "engine/web/WebRequest.h"
#include "harness/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <unistd.h>

#include <chrono>
#include <csignal>
#include <thread>

namespace {
using namespace std::chrono_literals;

struct WebTest : testing::Test {
    httplib::Server server;
    std::string address;
    std::thread thread;

    WebTest() {
        setenv("http_proxy", "http://127.0.0.1:1", 1);  // requests to this machine must not go through a user's proxy
        server.set_keep_alive_max_count(1);             // so that it stops without waiting for open connections
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { server.listen_after_bind(); });
    }

    ~WebTest() override {
        server.stop();
        thread.join();
    }

    static void Wait(const WebRequest& request) {
        const auto end = std::chrono::steady_clock::now() + 10s;
        while (!request.Done() && std::chrono::steady_clock::now() < end) std::this_thread::sleep_for(1ms);
        ASSERT_TRUE(request.Done());
    }
};
}

TEST_F(WebTest, PostsExactlyTheBodyThatTheFormTells) {
    server.Post("/echo", [](const httplib::Request& in, httplib::Response& out) {
        out.set_header("X-Signature", in.get_header_value("x-signature"));
        out.set_content(in.get_header_value("Content-Type") + "|" + in.body, "text/plain");
    });
    WebForm form;
    form.Add("b", "1 & 2=3");
    form.Add("a", "J\u00fcrgen+");
    form.Add("b", "");
    EXPECT_EQ(form.Body(), "b=1+%26+2%3D3&a=J%C3%BCrgen%2B&b=");

    const WebRequest request = WebRequest::Post(address + "/echo", form, {{"X-SIGNATURE", "abc"}});
    Wait(request);
    EXPECT_EQ(request.Error(), "");
    EXPECT_EQ(request.Status(), 200);
    EXPECT_EQ(request.Body(), "application/x-www-form-urlencoded|" + form.Body());
    EXPECT_EQ(request.Headers().at("x-SIGNATURE"), "abc");
}

TEST_F(WebTest, ARefusalHasErrorTextAndBody) {
    server.Get("/closed", [](const httplib::Request&, httplib::Response& out) {
        out.status = 503;
        out.set_content("back at noon", "text/plain");
    });
    const WebRequest request = WebRequest::Get(address + "/closed");
    Wait(request);
    EXPECT_EQ(request.Error(), "503 Service Unavailable");
    EXPECT_EQ(request.Status(), 503);
    EXPECT_EQ(request.Reason(), "Service Unavailable");
    EXPECT_EQ(request.Body(), "back at noon");
}

TEST_F(WebTest, WithoutAnAnswerThereIsOnlyAnErrorText) {
    server.Get("/slow", [](const httplib::Request&, httplib::Response&) { std::this_thread::sleep_for(1s); });
    for (const WebRequest& request : {WebRequest::Get("http://127.0.0.1:1/"), WebRequest::Get("file:///etc/passwd"), WebRequest::Get(""),
                                      WebRequest::Get(address + "/slow", {}, {.seconds = 0.1})}) {
        Wait(request);
        EXPECT_NE(request.Error(), "") << request.Address();
        EXPECT_EQ(request.Status(), 0);
        EXPECT_TRUE(request.Headers().empty());
        EXPECT_EQ(request.Body(), "");
    }
}

TEST_F(WebTest, WhileTheProgramIsFrozenNoTimeRunsOut) {
    server.Get("/slow", [](const httplib::Request&, httplib::Response&) { std::this_thread::sleep_for(300ms); });
    const auto isAnswered = [this] {
        const WebRequest request = WebRequest::Get(address + "/slow", {}, {.seconds = 1});
        std::this_thread::sleep_for(100ms);
        if (fork() == 0) sleep(3), kill(getppid(), SIGCONT), _exit(0);
        raise(SIGSTOP);
        Wait(request);
        _exit(request.Error() != "");
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // in a process of its own
    EXPECT_EXIT(isAnswered(), testing::ExitedWithCode(0), "");
}

TEST_F(WebTest, AnEndlessAnswerIsCutOff) {
    server.Get("/long", [](const httplib::Request&, httplib::Response& out) { out.set_content(std::string(5000, 'x'), "text/plain"); });
    const WebRequest request = WebRequest::Get(address + "/long", {}, {.bytes = 1000});
    Wait(request);
    EXPECT_NE(request.Error(), "");
    EXPECT_LE(request.Body().size(), 1000u);
}

TEST_F(WebTest, ADroppedRequestIsAbortedAndOthersGoOn) {
    std::atomic<bool> aborted = false;
    server.Get("/endless", [&](const httplib::Request&, httplib::Response& out) {
        out.set_chunked_content_provider("text/plain", [&](size_t, httplib::DataSink& sink) {
            std::this_thread::sleep_for(5ms);
            aborted = !sink.is_writable();
            return !aborted && sink.write("x", 1);
        });
    });
    server.Get("/short", [](const httplib::Request&, httplib::Response& out) { out.set_content("done", "text/plain"); });

    WebRequest endless = WebRequest::Get(address + "/endless");
    std::vector<WebRequest> others;
    for (int i = 0; i < 20; ++i) others.push_back(WebRequest::Get(address + "/short"));
    for (const WebRequest& request : others) {
        Wait(request);
        EXPECT_EQ(request.Body(), "done");
    }
    EXPECT_FALSE(endless.Done());
    endless = {};
    for (int i = 0; i < 1000 && !aborted; ++i) std::this_thread::sleep_for(5ms);
    EXPECT_TRUE(aborted);
}

TEST_F(WebTest, AProxysWordIsNotTheHostsAnswer) {
    setenv("https_proxy", address.c_str(), 1);
    server.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& out) {
        out.status = request.method == "CONNECT" ? 200 : 400;  // opens the tunnel, then breaks it
        return httplib::Server::HandlerResponse::Handled;
    });
    const TemporaryFolder own;
    const std::filesystem::path part = own.path / "bundle.part";
    ASSERT_EQ(Files::Write(part, "what came before"), "");
    FileDownload rest("https://bundles.example/bundle", own.path / "bundle", /*check=*/{}, part);
    for (int i = 0; i < 1000 && !rest.Done(); ++i) std::this_thread::sleep_for(10ms);
    EXPECT_NE(rest.Error(), "");
    EXPECT_EQ(Files::Read(part), "what came before");
}

namespace {
Task<std::string> Fetch(std::string address) {
    const WebRequest request = WebRequest::Get(address);
    co_await request;
    co_return request.Error() + "|" + request.Body();
}
}

TEST_F(WebTest, ATaskCanAwaitARequest) {
    server.Get("/ping", [](const httplib::Request&, httplib::Response& out) { out.set_content("pong", "text/plain"); });
    const Task<std::string> task = Fetch(address + "/ping");
    for (int frame = 0; frame < 5000 && task.Running(); ++frame) {
        StepFrame();
        std::this_thread::sleep_for(1ms);
    }
    EXPECT_EQ(task.Result(), "|pong");
}
