#include "game/gui/pages/ParamDict.h"

ParamDict& ParamDict::Add(const std::string& key, std::any value, bool overrideValue) {
    if (overrideValue)
        insert_or_assign(key, std::move(value));
    else
        emplace(key, std::move(value));
    return *this;
}

std::any ParamDict::GetValue(const std::string& key) const {
    const auto found = find(key);
    return found == end() ? std::any() : found->second;
}
