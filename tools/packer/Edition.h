#pragma once

#include <string>

// The edition that content is packed for. In content for all editions, {Edition}, {edition} and {EDITION} stand for its name, and {XX} and
// {xx} for its short name.
struct Edition {
    std::string name;       // "Drovane"; while empty, nothing is filled in
    std::string shortName;  // "DV"

    std::string FillIn(std::string text) const;
};
