#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The URL-encoded form of a request. Every reader throws a Refusal for what is missing, too long or out of range.
class Form {
public:
    explicit Form(std::string_view body);

    // A field of the request itself. The fields that all requests share stand behind these, so the first of a name counts.
    const std::string& Text(std::string_view name, size_t longest) const;
    long long Number(std::string_view name, long long least, long long most) const;
    std::vector<std::string_view> All(std::string_view name) const;

    // One of the shared fields: the last of that name; empty when there is none.
    std::string_view Shared(std::string_view name) const;

private:
    std::vector<std::pair<std::string, std::string>> fields;
};
