#include "engine/web/WebAddress.h"

#include "engine/base/UrlCode.h"

bool WebAddress::IsOnWeb(std::string_view address) {
    return address.starts_with("http://") || address.starts_with("https://");
}

// Unlike in a form's field, dots are escaped too, because ".." would lead one step back.
std::string WebAddress::PathSegment(std::string_view text) {
    return UrlEncoded(text, "");
}
