#pragma once

#include <string>
#include <utility>
#include <vector>

// Text fields of a form in the order in which they are sent. Names may repeat.
class WebForm {
public:
    void Add(std::string name, std::string value) { fields.emplace_back(std::move(name), std::move(value)); }
    std::string Body() const;  // exactly the text that is sent

    std::vector<std::pair<std::string, std::string>> fields;
};
