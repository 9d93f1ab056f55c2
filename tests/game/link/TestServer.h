#pragma once

#include <gtest/gtest.h>
#include <httplib.h>

#include <chrono>
#include <fstream>
#include <map>
#include <mutex>
#include <thread>

#include "engine/base/UrlCode.h"
#include "engine/device/Log.h"
#include "engine/device/ServerSettings.h"
#include "engine/net/Digest.h"
#include "engine/objects/Frame.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "harness/Await.h"
#include "harness/TemporaryFolder.h"

// Makes this the game server. The settings also have a region that the game doesn't know.
inline void UseServer(const std::string& address, const std::string& signingKey) {
    const TemporaryFolder own;
    const auto file = own.path / "settings.json";
    std::ofstream(file) << R"({"signingKey": ")" << signingKey << R"(", "regions": [{"region": "Europe", "gameServer": ")" << address
                        << R"("}, {"region": "Nowhere", "gameServer": "http://x"}]})";
    ASSERT_TRUE(ServerSettings::Load(file));
    Http::Manager::Region(WorldRegion::Europe);
}

// Stands in for the game server: answers by path, and remembers what it was asked.
struct TestServer : testing::Test {
    struct Answer {
        std::string body;
        int status = 200;
        std::string signature = "right";  // "right": the one that belongs to the answer; any other is sent as it is; empty: none
        double seconds = 0;               // until the answer is sent
    };
    static constexpr const char* key = "signing-k3y";

    std::map<std::string, Answer> answers;  // change them only between requests
    std::vector<std::string> Bodies() const {
        std::lock_guard lock(mutex);
        return bodies;
    }
    // A field of a request, as it was before it was encoded.
    std::string Field(size_t request, const std::string& name) const {
        const std::string body = "&" + Bodies().at(request) + "&", start = "&" + name + "=";
        const size_t at = body.find(start);
        if (at == body.npos) return "none";
        return UrlDecoded(body.substr(at + start.size(), body.find('&', at + 1) - at - start.size())).value();
    }

    // Sends a request and waits for the answer.
    Shared<Http::Response> Ask(const std::string& path) {
        const auto request = Http::Manager::CreateRequest(path);
        const auto asked = Http::Manager::Send(request);
        EXPECT_TRUE(Await([&] { return !asked.Running(); }));
        return request->GetResponse();
    }
    Shared<Http::Response> AskFor(Answer answer) {
        answers["/test"] = std::move(answer);
        return Ask("/test");
    }

    Log::Record log;

    TestServer() {
        http.set_keep_alive_max_count(1);  // so that it stops without waiting for open connections
        const auto answer = [this](const httplib::Request& in, httplib::Response& out) {
            // The answer is copied under the lock, because a test that finds the request in Bodies() may already change `answers`.
            Answer answer{.status = 404, .signature = ""};
            {
                std::lock_guard lock(mutex);
                bodies.push_back(in.body);
                if (const auto found = answers.find(in.path); found != answers.end()) answer = found->second;
            }
            std::this_thread::sleep_for(std::chrono::duration<double>(answer.seconds));
            out.status = answer.status;
            const std::string asked = in.get_header_value("X-SIGNATURE");
            EXPECT_TRUE(in.method == "GET" || asked == Digest({key, in.body}));
            if (!answer.signature.empty())
                out.set_header("x-signature", answer.signature == "right" ? Digest({key, asked, answer.body}) : answer.signature);
            out.set_content(answer.body, "application/json");
        };
        http.Post(".*", answer);
        http.Get(".*", answer);
        const int port = http.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();  // a server that isn't running yet can't be stopped
        UseServer("http://127.0.0.1:" + std::to_string(port), key);
    }

    ~TestServer() override {
        Frame::DestroyEverything();
        http.stop();
        thread.join();
    }

    httplib::Server http;

private:
    mutable std::mutex mutex;
    std::vector<std::string> bodies;
    std::thread thread;
};
