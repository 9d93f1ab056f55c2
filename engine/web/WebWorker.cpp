#include "engine/web/WebWorker.h"

#include <curl/curl.h>
#include <netinet/tcp.h>

#include <algorithm>
#include <cstdlib>

#include "engine/device/Device.h"
#include "engine/net/SteadySeconds.h"
#include "engine/web/DownloadHandlerFile.h"

namespace {
using State = WebRequest::State;

size_t TakeBody(char* bytes, size_t, size_t count, void* state) {
    State& request = *static_cast<State*>(state);
    if (request.file && request.status >= 400) return count;  // an error page, not the file
    const size_t taken = request.file ? size_t(request.file->Received()) : request.answer.size();
    if (taken + count > request.limits.bytes)
        request.error = "The answer is longer than " + std::to_string(request.limits.bytes) + " bytes";
    else if (!request.file)
        request.answer.append(bytes, count);
    else if (!request.file->ReceiveData({bytes, count}))
        request.error = "The device doesn't take the file";
    return request.error.empty() ? count : 0;  // 0 ends the transfer
}

std::string Trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
    return first == text.npos ? "" : std::string(text.substr(first, last - first + 1));
}

size_t TakeHeader(char* bytes, size_t, size_t count, void* state) {
    State& request = *static_cast<State*>(state);
    const std::string_view line(bytes, count);

    // A status line, "HTTP/1.1 404 Not Found". Earlier headers belong to a redirection.
    if (line.starts_with("HTTP/")) {
        request.headers.clear();
        const size_t code = line.find(' '), reason = code == line.npos ? code : line.find(' ', code + 1);
        request.reason = reason == line.npos ? "" : Trimmed(line.substr(reason));
        request.status = code == line.npos ? 0 : std::atoi(std::string(line.substr(code)).c_str());
        if (request.file && request.status == 200) request.file->BeginAnew();  // 206 sends only the rest, as requested
        return count;
    }
    const size_t colon = line.find(':');
    if (colon == line.npos) return count;
    std::string& value = request.headers[Trimmed(line.substr(0, colon))];
    value += (value.empty() ? "" : ", ") + Trimmed(line.substr(colon + 1));
    if (const auto length = request.headers.find("Content-Length"); request.file && length != request.headers.end())
        request.file->ReceiveContentLength(std::atoll(length->second.c_str()));
    return count;
}

// When the device changes its network, its old connections go dead without notice. So each silent connection is probed, and libcurl repeats
// the request of a dead one on a new one. A phone's system closes such connections itself, and there each probe would wake the radio.
int WatchConnection(void*, curl_socket_t connection, curlsocktype) {
    const int isProbed = !Device::Handheld(), quietSeconds = 5, unansweredMilliseconds = 15'000;
    setsockopt(connection, SOL_SOCKET, SO_KEEPALIVE, &isProbed, sizeof isProbed);
    for (const int option : {TCP_KEEPIDLE, TCP_KEEPINTVL}) setsockopt(connection, SOL_TCP, option, &quietSeconds, sizeof quietSeconds);
    setsockopt(connection, SOL_TCP, TCP_USER_TIMEOUT, &unansweredMilliseconds, sizeof unansweredMilliseconds);
    return CURL_SOCKOPT_OK;
}
}

struct WebWorker::Transfer {
    std::shared_ptr<State> request;
    CURL* handle = curl_easy_init();
    curl_slist* headers = nullptr;

    explicit Transfer(std::shared_ptr<State> started) : request(std::move(started)) {
        for (const auto& [name, value] : request->headersToSend)  // "name;" sends an empty header, "name:" would remove it
            headers = curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());

        curl_easy_setopt(handle, CURLOPT_URL, request->address.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        // The user's proxy leads out of this machine, and not back to the servers that ./play runs on it.
        if (request->address.starts_with("http://127.0.0.1")) curl_easy_setopt(handle, CURLOPT_PROXY, "");
        curl_easy_setopt(handle, CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);  // the proxy's own "200" isn't the host's
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(request->limits.seconds * 1000));
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, 10000L);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);  // bytes a second
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, long(request->limits.silentSeconds));
        curl_easy_setopt(handle, CURLOPT_SOCKOPTFUNCTION, WatchConnection);
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // the program's end needn't wait for a DNS lookup
        // Accepts every compression that libcurl knows (""), but not for the rest of a file, which couldn't be unpacked on its own.
        if (!request->headersToSend.contains("Range")) curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, TakeBody);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, request.get());
        curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, TakeHeader);
        curl_easy_setopt(handle, CURLOPT_HEADERDATA, request.get());
        if (request->body) {
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request->body->size()));
            curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request->body->c_str());
        } else {
            curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
            curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
        }
    }

    void GiveTime(double seconds) {
        if (request->limits.seconds > 0) request->limits.seconds += seconds;
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(request->limits.seconds * 1000));
    }

    ~Transfer() {
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};

WebWorker& WebWorker::Instance() {
    static WebWorker worker;
    return worker;
}

WebWorker::WebWorker() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    thread = std::thread([this] { Run(); });
}

WebWorker::~WebWorker() {
    ending = true;
    Wake();
    thread.join();
    transfers.clear();
    curl_multi_cleanup(multi);
}

void WebWorker::Start(std::shared_ptr<State> request) {
    {
        std::lock_guard lock(mutex);
        waiting.push_back(std::move(request));
    }
    Wake();
}

void WebWorker::Wake() {
    curl_multi_wakeup(multi);
}

void WebWorker::Run() {
    constexpr int longestWait = 1000;  // milliseconds, unless data arrives or Wake is called
    for (double lastLook = SteadySeconds(); !ending;) {
        // A phone freezes the game while another application is in front. Requests get that time back, because their answers may have
        // arrived meanwhile without being read.
        const double passed = SteadySeconds() - std::exchange(lastLook, SteadySeconds());
        if (passed * 1000 > 2 * longestWait)
            for (const auto& transfer : transfers) transfer->GiveTime(passed);
        TakeNewRequests();
        EndDropped();

        int running = 0, left = 0;
        curl_multi_perform(multi, &running);
        while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            const auto ended = std::ranges::find(transfers, message->easy_handle, &Transfer::handle);
            Finish(**ended, message->data.result);
            curl_multi_remove_handle(multi, (*ended)->handle);
            transfers.erase(ended);
        }
        curl_multi_poll(multi, nullptr, 0, longestWait, nullptr);
    }
    for (const auto& transfer : transfers) curl_multi_remove_handle(multi, transfer->handle);
}

void WebWorker::TakeNewRequests() {
    std::lock_guard lock(mutex);
    for (auto& request : waiting) {
        transfers.push_back(std::make_unique<Transfer>(std::move(request)));
        curl_multi_add_handle(multi, transfers.back()->handle);
    }
    waiting.clear();
}

void WebWorker::EndDropped() {
    std::erase_if(transfers, [this](const auto& transfer) {
        if (transfer->request->dropped) curl_multi_remove_handle(multi, transfer->handle);
        return bool(transfer->request->dropped);
    });
}

void WebWorker::Finish(Transfer& transfer, int result) {
    State& request = *transfer.request;
    long status = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    request.status = int(status);
    if (result != CURLE_OK && request.error.empty()) request.error = curl_easy_strerror(CURLcode(result));
    if (result == CURLE_OK && status >= 400) request.error = Trimmed(std::to_string(status) + " " + request.reason);
    request.done = true;
    request.outsideWork.reset();  // last, because a --fast game goes on now and must find the request done
}
