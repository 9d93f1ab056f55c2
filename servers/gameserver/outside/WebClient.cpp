#include "servers/gameserver/outside/WebClient.h"

#include <curl/curl.h>

#include <cassert>
#include <utility>

constexpr int mostAtOnce = 200;  // each takes one of the open files that the HTTP server leaves over
constexpr int mostOfPlayer = 8, mostOfStrangers = mostAtOnce / 2;
constexpr size_t longestAnswer = 65536;

struct WebClient::Transfer {
    WebPost post;
    Done done;
    std::string whose;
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
    for (auto& [handle, transfer] : underWay) curl_multi_remove_handle(transfers, handle);
    curl_multi_cleanup(transfers);
}

void WebClient::Post(WebPost post, Done done, const std::string& whose) {
    std::unique_lock lock(mutex);
    const auto his = unfinishedOf.find(whose);
    const bool hasEnough = his != unfinishedOf.end() && his->second >= (whose.empty() ? mostOfStrangers : mostOfPlayer);
    if (unfinished >= mostAtOnce || hasEnough) {
        lock.unlock();
        return done({});
    }
    unfinished++;
    unfinishedOf[whose]++;
    arrived.push_back(std::make_unique<Transfer>(std::move(post), std::move(done), whose));
    curl_multi_wakeup(transfers);
}

void WebClient::Run() {
    while (true) {
        std::unique_lock lock(mutex);
        if (stopping) return;
        auto fresh = std::exchange(arrived, {});
        lock.unlock();

        for (auto& transfer : fresh) Start(std::move(transfer));
        int running = 0;
        curl_multi_perform(transfers, &running);
        FinishEnded();
        curl_multi_poll(transfers, nullptr, 0, 60000, nullptr);
    }
}

static size_t Collect(char* data, size_t, size_t size, void* collected) {
    auto& answer = *static_cast<std::string*>(collected);
    return answer.append(data, size).size() <= longestAnswer ? size : 0;
}

// Redirections aren't followed: only hosts of the settings are asked.
void WebClient::Start(std::unique_ptr<Transfer> transfer) {
    CURL* handle = transfer->handle.get();
    const WebPost& post = transfer->post;
    transfer->headers.reset(curl_slist_append(curl_slist_append(nullptr, "Expect:"), ("Content-Type: " + post.contentType).c_str()));
    curl_easy_setopt(handle, CURLOPT_URL, post.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_NOPROXY, "127.0.0.1,localhost");
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer->headers.get());
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, long(post.body.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, post.body.data());
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(secondsToAnswer * 1000));
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, Collect);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer->answer);
    curl_multi_add_handle(transfers, handle);
    underWay[handle] = std::move(transfer);
}

void WebClient::FinishEnded() {
    int left = 0;
    while (CURLMsg* ended = curl_multi_info_read(transfers, &left)) {
        auto transfer = std::move(underWay.extract(ended->easy_handle).mapped());
        long status = 0;
        if (ended->data.result == CURLE_OK) curl_easy_getinfo(transfer->handle.get(), CURLINFO_RESPONSE_CODE, &status);
        curl_multi_remove_handle(transfers, transfer->handle.get());
        {
            std::lock_guard lock(mutex);
            unfinished--;
            if (--unfinishedOf[transfer->whose] == 0) unfinishedOf.erase(transfer->whose);
        }
        transfer->done(status == 200 ? std::optional(std::move(transfer->answer)) : std::nullopt);
    }
}
