#include "game/hangar/PatternEntity.h"

#include <charconv>
#include <stdexcept>

int PatternEntity::ParsedId() const {
    const size_t begin = name.find_last_not_of("0123456789") + 1;
    int id = 0;
    if (begin == name.size() || std::from_chars(name.data() + begin, name.data() + name.size(), id).ec != std::errc())
        throw std::invalid_argument("'" + name + "' doesn't end in an id");
    return id;
}
