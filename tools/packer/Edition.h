#pragma once

#include <string>

// The edition that content is packed for. Content that serves all editions stands for it with {Edition}, {edition} and
// {EDITION}, and for its short name with {XX} and {xx}.
struct Edition {
    std::string name;       // "Drovane"; while empty, nothing is filled in
    std::string shortName;  // "DV"

    std::string FillIn(std::string text) const;
};
