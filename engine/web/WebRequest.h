#pragma once

#include "engine/web/WebForm.h"

#include <cstddef>
#include <map>
#include <memory>
#include <optional>
#include <string>

class DownloadHandlerFile;
struct Until;

struct NoCaseLess {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const;
};
using WebHeaders = std::map<std::string, std::string, NoCaseLess>;  // names ignore case

struct WebLimits {
    double seconds = 30;  // 0: unlimited
    std::size_t bytes = 64 << 20;
    int silentSeconds = 0;  // without any data; 0: unlimited
};

// A request to a web server, which starts as soon as it is created. Copies are the same request, and dropping the last one aborts it. The
// answer can be read once it is done.
class WebRequest {
public:
    static WebRequest Get(const std::string& address, WebHeaders headers = {}, WebLimits limits = {});
    static WebRequest Post(const std::string& address, const WebForm& form, WebHeaders headers = {}, WebLimits limits = {});
    // A body of any type, which the header "Content-Type" should name.
    static WebRequest Post(const std::string& address, std::string body, WebHeaders headers = {}, WebLimits limits = {});
    // Writes the body to the file instead of holding it in memory. FileDownload is the usual way to do this.
    static WebRequest Download(const std::string& address, std::shared_ptr<DownloadHandlerFile> file, WebLimits limits);

    // A finished request that was never sent, as if a server had given this answer.
    static WebRequest Answered(int status, WebHeaders headers, std::string body);

    explicit operator bool() const { return state != nullptr; }  // false for one that was never made
    bool Done() const;

    const std::string& Address() const;
    const std::string& Error() const;   // empty on success; also set for a status of 400 and above
    int Status() const;                 // 0 if there was no answer
    const std::string& Reason() const;  // "Not Found"
    const WebHeaders& Headers() const;  // empty if there was no answer
    const std::string& Body() const;    // also that of a refusal

    struct State;

private:
    static WebRequest Start(const std::string& address, std::optional<std::string> body, WebHeaders headers, WebLimits limits,
                            std::shared_ptr<DownloadHandlerFile> file = {});
    std::shared_ptr<State> state;
};

// `co_await request;` waits until it is done. It doesn't throw, so check Error().
Until operator co_await(WebRequest request);
