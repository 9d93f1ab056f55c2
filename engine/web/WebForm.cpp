#include "engine/web/WebForm.h"

#include <algorithm>

#include "engine/base/UrlCode.h"

std::string WebForm::Body() const {
    constexpr std::string_view plain = "-_. ";  // the blanks become plus signs below
    std::string body;
    for (const auto& [name, value] : fields) {
        if (!body.empty()) body += '&';
        body += UrlEncoded(name, plain) + '=' + UrlEncoded(value, plain);
    }
    std::ranges::replace(body, ' ', '+');
    return body;
}
