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
    std::map<std::string, std::string> query;    // decoded; of two with one name the first
    std::map<std::string, std::string> headers;  // their names in lower case
    std::string body;
    std::string sender;  // the asker's address, if it is known: a proxy on this machine names it in "X-Real-IP"

    // Empty when there is none.
    std::string_view Query(const std::string& name) const;
    std::string_view Header(const std::string& lowerCaseName) const;
};

struct HttpResponse {
    int status = 200;
    std::string contentType;
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
};

// Sends the answer to one request, from any thread and at any later time. The first call counts; when its last copy is
// dropped without one, the answer is status 500.
using HttpReply = std::function<void(HttpResponse)>;
