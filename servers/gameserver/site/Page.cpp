#include "servers/gameserver/site/Page.h"

#include <cassert>

#include "engine/base/UrlCode.h"

void Page::Fill(std::string_view markup, std::initializer_list<std::string> values) {
    for (const std::string& value : values) {
        size_t place = markup.find("{}");
        assert(place != std::string_view::npos);
        html += markup.substr(0, place);
        markup.remove_prefix(place + 2);
        for (char c : value) {
            if (std::string_view("<>&\"'").find(c) == std::string_view::npos)
                html += c;
            else
                html += "&#" + std::to_string(int(c)) + ";";
        }
    }
    html += markup;
}

std::string Page::Grouped(long long number) const {
    std::string text = std::to_string(number);  // no separator between the minus and the first digit
    for (int place = int(text.size()) - 3; place > (number < 0); place -= 3) text.insert(size_t(place), language.digitGroups);
    return text;
}

std::string Page::Link(std::string_view path) const {
    return std::string(path) + "?token=" + UrlEncoded(request.form.IfGiven("token"));
}

void Page::AddButton(const char* label, const char* style, const char* action, const char* name, int value) {
    Add(R"(<form method="post"><input type="hidden" name="{}" value="{}"><button class="{}" name="action" value="{}">{}</button></form>)",
        name, std::to_string(value), style, action, label);
}
