#include "engine/web/WebAddress.h"

bool WebAddress::IsOnWeb(std::string_view address) {
    return address.starts_with("http://") || address.starts_with("https://");
}

// Unlike in a form's field, dots are escaped too, because ".." would lead one step back.
std::string WebAddress::PathSegment(std::string_view text) {
    constexpr const char* digits = "0123456789ABCDEF";
    std::string segment;
    for (const unsigned char c : text) {
        if ((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'))
            segment += char(c);
        else
            segment += {'%', digits[c >> 4], digits[c & 15]};
    }
    return segment;
}
