#include "engine/web/WebRequest.h"

#include "engine/objects/Coroutine.h"
#include "engine/web/DownloadHandlerFile.h"
#include "engine/web/WebWorker.h"

#include <algorithm>
#include <cassert>
#include <cctype>

bool NoCaseLess::operator()(std::string_view a, std::string_view b) const {
    return std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(),
                                        [](unsigned char x, unsigned char y) { return std::tolower(x) < std::tolower(y); });
}

WebRequest WebRequest::Start(const std::string& address, std::optional<std::string> body, WebHeaders headers, WebLimits limits,
                             std::shared_ptr<DownloadHandlerFile> file) {
    assert(limits.seconds > 0 || limits.silentSeconds > 0);  // otherwise it might never end
    auto shared = std::make_shared<State>();
    shared->file = std::move(file);
    shared->address = address;
    shared->body = std::move(body);
    shared->headersToSend = std::move(headers);
    shared->limits = limits;
    shared->outsideWork = std::make_unique<OutsideWork>();  // a game that runs faster than real time waits for it
    WebWorker::Instance().Start(shared);

    // The worker holds the request while it runs. Callers share a reference of their own, and the request is aborted when that ends.
    WebRequest request;
    request.state = std::shared_ptr<State>(shared.get(), [shared](State*) {
        shared->dropped = true;
        if (!shared->done) WebWorker::Instance().Wake();
    });
    return request;
}

WebRequest WebRequest::Get(const std::string& address, WebHeaders headers, WebLimits limits) {
    return Start(address, {}, std::move(headers), limits);
}

WebRequest WebRequest::Post(const std::string& address, const WebForm& form, WebHeaders headers, WebLimits limits) {
    headers.emplace("Content-Type", "application/x-www-form-urlencoded");
    return Start(address, form.Body(), std::move(headers), limits);
}

WebRequest WebRequest::Post(const std::string& address, std::string body, WebHeaders headers, WebLimits limits) {
    return Start(address, std::move(body), std::move(headers), limits);
}

WebRequest WebRequest::Download(const std::string& address, std::shared_ptr<DownloadHandlerFile> file, WebLimits limits) {
    assert(file);
    WebHeaders headers;
    if (file->CanResume()) headers["Range"] = "bytes=" + std::to_string(file->Received()) + "-";
    return Start(address, {}, std::move(headers), limits, std::move(file));
}

WebRequest WebRequest::Answered(int status, WebHeaders headers, std::string body) {
    WebRequest request;
    State& state = *(request.state = std::make_shared<State>());
    state.status = status;
    if (status >= 400) state.error = "HTTP " + std::to_string(status);
    state.headers = std::move(headers);
    state.answer = std::move(body);
    state.done = true;
    return request;
}

Until operator co_await(WebRequest request) {
    return {[request = std::move(request)] { return request.Done(); }};
}

bool WebRequest::Done() const {
    return state->done;
}
const std::string& WebRequest::Address() const {
    return state->address;
}
const std::string& WebRequest::Error() const {
    return state->error;
}
int WebRequest::Status() const {
    return state->status;
}
const std::string& WebRequest::Reason() const {
    return state->reason;
}
const WebHeaders& WebRequest::Headers() const {
    return state->headers;
}
const std::string& WebRequest::Body() const {
    return state->answer;
}
