#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/math/Vec.h"

// One line of a model: the kind of part, then options in any order, each with its values. Whoever reads an option that is wrong, or
// missing though it is needed, gets a LineMistake.
class ModelLine {
public:
    std::string kind;

    explicit ModelLine(const std::string& text);

    bool Has(const std::string& option);
    std::string Word(const std::string& option);  // "" without one
    float One(const std::string& option, float usual, float least = -100000, float most = 100000);
    Vec3 Three(const std::string& option, Vec3 usual);

    // All numbers behind an option, of which each `group` belong together: two for a point of a profile, say. `least` and `most` count
    // groups.
    std::vector<float> Numbers(const std::string& option, size_t group, size_t least, size_t most = 1000);

    void CheckAllAsked() const;  // throws a LineMistake for an option that nobody has read: there is none of that name

private:
    std::map<std::string, std::vector<std::string>> options;
    std::vector<std::string> asked;
};
