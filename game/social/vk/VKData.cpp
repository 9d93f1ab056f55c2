#include "game/social/vk/VKData.h"

#include <vector>

std::string VKData::FormatName() const {
    constexpr size_t longest = 20, kept = 17;
    const std::string name = FirstName + " " + LastName;
    std::vector<size_t> starts;  // of the UTF-8 characters
    for (size_t i = 0; i < name.size(); ++i)
        if ((name[i] & 0xC0) != 0x80) starts.push_back(i);
    return starts.size() > longest ? name.substr(0, starts[kept]) + "..." : name;
}
