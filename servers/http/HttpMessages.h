#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct HttpRequest {
    std::string method;                          // "GET", "POST"...
    std::string path;                            // decoded, without the query
    std::map<std::string, std::string> query;    // decoded; if a name occurs twice, the first value counts
    std::map<std::string, std::string> headers;  // names are in lower case
    std::string body;
    std::string sender;  // the client's address, if known; a proxy on this machine passes it on in "X-Real-IP"

    // Empty if there is none.
    std::string_view Query(const std::string& name) const;
    std::string_view Header(const std::string& lowerCaseName) const;
};

struct HttpResponse {
    int status = 200;
    std::string contentType;
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
};

// Sends the answer to one request, from any thread and at any later time. Only the first call counts. If the last copy is dropped without a
// call, the answer is status 500.
using HttpReply = std::function<void(HttpResponse)>;
