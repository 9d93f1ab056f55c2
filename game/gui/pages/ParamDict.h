#pragma once

#include <any>
#include <map>
#include <string>

// Parameters for a page or for the cells of a list, by name: ParamDict().Add("Tab", Bank::Tab::Vip)
class ParamDict : public std::map<std::string, std::any> {
public:
    ParamDict& Add(const std::string& key, std::any value, bool overrideValue = true);
    std::any GetValue(const std::string& key) const;  // empty when there is none

    // The value when it is there and of that very type: a text added as "..." is a const char*, not a string.
    template <class T>
    T Value(const std::string& key, T otherwise = {}) const {
        const auto found = find(key);
        const T* value = found == end() ? nullptr : std::any_cast<T>(&found->second);
        return value ? *value : otherwise;
    }
};
