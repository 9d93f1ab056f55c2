#include "tools/packer/Checkers.h"

#include <algorithm>
#include <nlohmann/json.hpp>

static int LineAt(std::string_view text, size_t offset) {
    return 1 + static_cast<int>(std::ranges::count(text.substr(0, std::min(offset, text.size())), '\n'));
}

static std::vector<Mistake> CheckJson(std::string_view text) {
    try {
        (void)nlohmann::json::parse(text, nullptr, true, true);
        return {};
    } catch (const nlohmann::json::parse_error& error) {
        return {{LineAt(text, error.byte), error.what()}};
    }
}

const std::map<std::string, Checker>& Checkers() {
    static const std::map<std::string, Checker> checkers = {
        {"json", CheckJson},
    };
    return checkers;
}
