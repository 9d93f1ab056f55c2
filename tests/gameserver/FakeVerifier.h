#pragma once
#include <atomic>
#include <filesystem>
#include <fstream>
#include <future>

#include "servers/gameserver/Form.h"
#include "servers/gameserver/Json.h"
#include "servers/http/HttpServer.h"

// Plays the outside hosts. A good receipt is "ORDER PRODUCT", a good proof "proof of ID". The receipt "slow" is never answered, and the
// server doesn't give up on it within a test.
struct FakeVerifier {
    explicit FakeVerifier(const std::filesystem::path& dataFolder) {
        std::ofstream(dataFolder / "services.json") << Json{{"verifier", Address()},
                                                            {"secondsToAnswer", 100},
                                                            {"uploadHosts", {Address() + "/"}},
                                                            {"avatars", {{"vk", "http://pictures/{uid}.png"}}}};
    }
    ~FakeVerifier() { slow = {}; }  // the reply that it may keep must go before `http` does
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(http.Port()); }

    void Serve(const HttpRequest& request, HttpReply reply) {
        asked++;
        auto answer = [&](const Json& json) { reply({200, "application/json", json.dump()}); };
        // The game server uses "device" to give a device its key, so it must not pass on a field of that name from a network.
        if (request.path == "/upload") return answer({{"photo", request.body.size()}, {"device", "planted"}});
        Form form(request.body);
        std::string receipt(form.IfGiven("receipt")), proof(form.IfGiven("socialToken"));
        if (receipt == "slow") return slow.set_value(reply);
        if (receipt == "nonsense") return reply({200, "text/html", "<html>"});
        if (size_t blank = receipt.find(' '); blank != std::string::npos)
            return answer({{"order", receipt.substr(0, blank)}, {"product", receipt.substr(blank + 1)}});
        if (proof.starts_with("proof of ")) return answer({{"id", proof.substr(9)}});
        if (proof == "untimely") return answer({{"busy", true}});  // neither yes nor no
        reply({403});
    }

    std::atomic<int> asked = 0;
    std::promise<HttpReply> slow;
    HttpServer http{{.threads = 1}, [this](HttpRequest request, HttpReply reply) { Serve(request, reply); }};
};
