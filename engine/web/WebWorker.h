#pragma once

#include "engine/base/OutsideWork.h"
#include "engine/web/WebRequest.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

// Written only by the worker until `done` is set, and by nobody after that.
struct WebRequest::State {
    std::string address;
    std::optional<std::string> body;  // none for a plain GET
    WebHeaders headersToSend;
    WebLimits limits;
    std::shared_ptr<DownloadHandlerFile> file;  // receives the body instead of `answer`

    std::atomic<bool> dropped = false, done = false;
    std::unique_ptr<OutsideWork> outsideWork;  // while the request is under way: a --fast game waits for it
    std::string error, reason, answer;
    int status = 0;
    WebHeaders headers;
};

// A single thread that handles all requests at once.
class WebWorker {
public:
    static WebWorker& Instance();
    ~WebWorker();

    void Start(std::shared_ptr<WebRequest::State> request);
    void Wake();

private:
    struct Transfer;

    WebWorker();
    void Run();
    void TakeNewRequests();
    void Finish(Transfer& transfer, int result);
    void EndDropped();

    void* multi = nullptr;                             // libcurl's handle of all transfers
    std::vector<std::unique_ptr<Transfer>> transfers;  // the thread's own

    std::mutex mutex;
    std::vector<std::shared_ptr<WebRequest::State>> waiting;
    std::atomic<bool> ending = false;
    std::thread thread;
};
