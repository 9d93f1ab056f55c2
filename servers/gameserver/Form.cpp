#include "servers/gameserver/Form.h"

#include <algorithm>
#include <charconv>

#include "engine/base/UrlCode.h"
#include "engine/base/Utf8.h"
#include "servers/gameserver/Refusal.h"

static std::string Decoded(std::string_view encoded) {
    std::optional<std::string> text = UrlDecoded(encoded);
    if (!text) throw Refusal("a broken percent code");
    if (!Characters(*text)) throw Refusal("a field is no UTF-8");
    return *text;
}

Form::Form(std::string_view body) {
    constexpr size_t mostFields = 10000;  // a long battle's events take half of them; each takes more memory than its few bytes
    // An encoded form is printable ASCII without quotes. Refusing everything else keeps out two things that have a valid signature:
    // a signed body that a stranger has made longer (a length extension, which leaves padding bytes), and a signed answer sent back
    // as a request.
    for (char c : body)
        if (c <= 0x20 || c >= 0x7f || c == '"') throw Refusal("the body is no encoded form");

    while (!body.empty()) {
        if (fields.size() == mostFields) throw Refusal("the form has too many fields");
        std::string_view field = body.substr(0, body.find('&'));
        body.remove_prefix(std::min(body.size(), field.size() + 1));
        if (field.empty()) continue;
        size_t equals = std::min(field.find('='), field.size());
        fields.emplace_back(Decoded(field.substr(0, equals)), Decoded(field.substr(std::min(field.size(), equals + 1))));
    }
}

const std::string& Form::Text(std::string_view name, size_t longest) const {
    for (auto& [key, value] : fields) {
        if (key != name) continue;
        if (value.size() > longest) throw Refusal(std::string(name) + " is too long");
        return value;
    }
    throw Refusal("no " + std::string(name));
}

std::string Form::Typed(std::string_view name, size_t longest) const {
    constexpr std::string_view wide = "\u3000";
    std::string text = Text(name, longest);
    for (size_t at = 0; (at = text.find(wide, at)) != text.npos;) text.replace(at, wide.size(), " ");
    const size_t begin = std::min(text.find_first_not_of(' '), text.size());
    return text.substr(begin, text.find_last_not_of(' ') + 1 - begin);
}

long long Form::Number(std::string_view name, long long least, long long most) const {
    const std::string& text = Text(name, 20);
    long long number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < least || number > most)
        throw Refusal(std::string(name) + " is no number in its range");
    return number;
}

std::vector<std::string_view> Form::All(std::string_view name) const {
    std::vector<std::string_view> values;
    for (auto& [key, value] : fields)
        if (key == name) values.push_back(value);
    return values;
}

std::string_view Form::IfGiven(std::string_view name) const {
    std::string_view last;
    for (auto& [key, value] : fields)
        if (key == name) last = value;
    return last;
}
