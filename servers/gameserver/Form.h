#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

inline constexpr const char* formContentType = "application/x-www-form-urlencoded";

// As a value of a form, or as one segment of a path.
std::string UrlEncoded(std::string_view text);

// The URL-encoded form of a request. Text, Typed and Number throw a Refusal for what is missing, too long or out of range.
class Form {
public:
    explicit Form(std::string_view body);

    // A field of this request. What the game adds to every request, such as the token, stands behind these and is read by IfGiven. So if
    // two fields have one name, the first counts here, and the last one there.
    const std::string& Text(std::string_view name, size_t longest) const;
    // What somebody has typed into a line. Phones put a blank behind each word that they complete, and nobody sees it; Japanese keyboards
    // type one that is as wide as their letters.
    std::string Typed(std::string_view name, size_t longest) const;
    long long Number(std::string_view name, long long least, long long most) const;
    bool Has(std::string_view name) const { return !All(name).empty(); }
    std::vector<std::string_view> All(std::string_view name) const;

    std::string_view IfGiven(std::string_view name) const;  // empty when there is none

private:
    std::vector<std::pair<std::string, std::string>> fields;
};
