/*
 * Looks up a request's query values and headers by exact name.
 */
#include "servers/http/HttpMessages.h"

static std::string_view ValueOf(const std::map<std::string, std::string>& values, const std::string& name) {
    auto found = values.find(name);
    // The view points into the map's own string, so it mustn't outlive that entry.
    return found == values.end() ? std::string_view() : found->second;
}

std::string_view HttpRequest::Query(const std::string& name) const {
    return ValueOf(query, name);
}

std::string_view HttpRequest::Header(const std::string& lowerCaseName) const {
    return ValueOf(headers, lowerCaseName);
}
