#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

inline constexpr const char* formContentType = "application/x-www-form-urlencoded";

// The URL-encoded form of a request. Text, Typed and Number throw a Refusal if the field is missing, too long or out of range.
class Form {
public:
    explicit Form(std::string_view body);

    // A field of this particular request. The fields that the game adds to every request, such as the token, come after these, and IfGiven
    // reads them. So if two fields have the same name, the first one counts here, and the last one there.
    const std::string& Text(std::string_view name, size_t longest) const;
    // A line that somebody has typed, without the blanks around it. Phones add an invisible one to each word that they complete, and
    // Japanese keyboards type one that is as wide as their letters.
    std::string Typed(std::string_view name, size_t longest) const;
    long long Number(std::string_view name, long long least, long long most) const;
    bool Has(std::string_view name) const { return !All(name).empty(); }
    std::vector<std::string_view> All(std::string_view name) const;

    std::string_view IfGiven(std::string_view name) const;  // empty if there is none

private:
    std::vector<std::pair<std::string, std::string>> fields;
};
