#include "servers/gameserver/outside/WebClient.h"

#include <curl/curl.h>

#include <algorithm>
#include <cassert>
#include <map>
#include <ranges>
#include <utility>

constexpr size_t mostAtOnce = 200;  // each takes one of the open files that the HTTP server leaves over
constexpr size_t longestAnswer = 65536;

struct WebClient::Transfer {
    WebPost post;
    Done done;
    AskedFor whose;
    std::string answer;
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers{nullptr, curl_slist_free_all};
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle{curl_easy_init(), curl_easy_cleanup};
};

WebClient::WebClient(double secondsToAnswer) : secondsToAnswer(secondsToAnswer) {
    assert(secondsToAnswer > 0);
    curl_global_init(CURL_GLOBAL_DEFAULT);
    transfers = curl_multi_init();
    thread = std::thread([this] { Run(); });
}

WebClient::~WebClient() {
    {
        std::lock_guard lock(mutex);
        stopping = true;
    }
    curl_multi_wakeup(transfers);
    thread.join();
    for (auto& transfer : underWay) curl_multi_remove_handle(transfers, transfer->handle.get());
    curl_multi_cleanup(transfers);
}

void WebClient::Post(WebPost post, Done done, AskedFor whose) {
    std::lock_guard lock(mutex);
    arrived.push_back(std::make_unique<Transfer>(std::move(post), std::move(done), std::move(whose)));
    curl_multi_wakeup(transfers);
}

void WebClient::Run() {
    while (true) {
        std::unique_lock lock(mutex);
        if (stopping) return;
        auto fresh = std::exchange(arrived, {});
        lock.unlock();

        for (auto& transfer : fresh) MakePlaceFor(transfer->whose) ? Start(std::move(transfer)) : transfer->done({});
        int running = 0;
        curl_multi_perform(transfers, &running);
        FinishEnded();
        curl_multi_poll(transfers, nullptr, 0, 60000, nullptr);
    }
}

// When all places are taken, the address with the most gives one up to an address with clearly fewer. The same goes for the players at
// one address.
bool WebClient::MakePlaceFor(const AskedFor& asker) {
    if (underWay.size() < mostAtOnce) return true;
    std::map<std::string, int> ofAddress;
    std::map<std::pair<std::string, std::string>, int> ofPlayer;
    for (auto& transfer : underWay) {
        ofAddress[transfer->whose.address]++;
        ofPlayer[{transfer->whose.address, transfer->whose.player}]++;
    }

    // How many more places its address has than the asker's. At the asker's own address, players are compared instead. Among equals, the
    // player with the most places loses one.
    const auto lead = [&](const auto& transfer) {
        const auto& [address, player] = transfer->whose;
        const int held = ofPlayer[{address, player}];
        const bool isNeighbour = address == asker.address;
        return std::pair(isNeighbour ? held - ofPlayer[{address, asker.player}] : ofAddress[address] - ofAddress[asker.address], held);
    };
    const auto richest = std::ranges::max_element(underWay | std::views::reverse, {}, lead);  // the newest of them
    if (lead(*richest).first < 2) return false;                                               // with a lead of 1 they would only swap roles
    Finish(std::prev(richest.base()), false);
    return true;
}

static size_t Collect(char* data, size_t, size_t size, void* collected) {
    auto& answer = *static_cast<std::string*>(collected);
    return answer.append(data, size).size() <= longestAnswer ? size : 0;
}

// Redirections aren't followed, so that only hosts named in the settings are asked.
void WebClient::Start(std::unique_ptr<Transfer> transfer) {
    CURL* handle = transfer->handle.get();
    const WebPost& post = transfer->post;
    // Without the empty "Expect", a long body would wait until the host asks for it.
    transfer->headers.reset(curl_slist_append(curl_slist_append(nullptr, "Expect:"), ("Content-Type: " + post.contentType).c_str()));
    curl_easy_setopt(handle, CURLOPT_URL, post.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_NOPROXY, "127.0.0.1,localhost");
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer->headers.get());
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, long(post.body.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, post.body.data());
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(secondsToAnswer * 1000));
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // otherwise a slow name look-up would hold up all others, even after its timeout
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, Collect);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer->answer);
    curl_multi_add_handle(transfers, handle);
    underWay.push_back(std::move(transfer));
}

void WebClient::FinishEnded() {
    int left = 0;
    while (CURLMsg* ended = curl_multi_info_read(transfers, &left)) {
        long status = 0;
        if (ended->data.result == CURLE_OK) curl_easy_getinfo(ended->easy_handle, CURLINFO_RESPONSE_CODE, &status);
        Finish(std::ranges::find(underWay, ended->easy_handle, [](auto& transfer) { return transfer->handle.get(); }), status == 200);
    }
}

void WebClient::Finish(Transfers::iterator which, bool isGood) {
    const auto transfer = std::move(*which);
    underWay.erase(which);
    curl_multi_remove_handle(transfers, transfer->handle.get());
    transfer->done(isGood ? std::optional(std::move(transfer->answer)) : std::nullopt);
}
