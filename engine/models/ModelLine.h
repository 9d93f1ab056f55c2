#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/math/Vec.h"

// One line of a model: the kind of part, then options in any order, each with its values. Reading an option that is wrong, or is needed but
// missing, throws a LineMistake.
class ModelLine {
public:
    std::string kind;

    explicit ModelLine(const std::string& text);

    bool Has(const std::string& option);
    std::string Word(const std::string& option);  // "" if there is none
    float One(const std::string& option, float usual, float least = -100000, float most = 100000);
    Vec3 Three(const std::string& option, Vec3 usual);

    // All numbers of an option. They come in groups of `group`, such as two for each point of a profile. `least` and `most` count groups.
    std::vector<float> Numbers(const std::string& option, size_t group, size_t least, size_t most = 1000);

    void CheckAllAsked() const;  // throws a LineMistake if an option was never read: there is none of that name

private:
    std::map<std::string, std::vector<std::string>> options;
    std::vector<std::string> asked;
};
