#pragma once

#include <any>
#include <map>
#include <string>

// Named parameters for a page or for the cells of a list: ParamDict().Add("Tab", Bank::Tab::Vip)
class ParamDict : public std::map<std::string, std::any> {
public:
    ParamDict& Add(const std::string& key, std::any value, bool overrideValue = true);
    std::any GetValue(const std::string& key) const;  // empty when there is none

    // Returns `otherwise` if there is no such value or its type differs. A text added as "..." is a const char*, not a std::string.
    template <class T>
    T Value(const std::string& key, T otherwise = {}) const {
        const auto found = find(key);
        const T* value = found == end() ? nullptr : std::any_cast<T>(&found->second);
        return value ? *value : otherwise;
    }
};
