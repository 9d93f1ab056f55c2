#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/math/Vec.h"

// One line of a model: what it is, then options in any order, each with its values. What is asked for but wrong or missing is
// a LineMistake.
class ModelLine {
public:
    std::string kind;

    explicit ModelLine(const std::string& text);

    bool Has(const std::string& option);
    std::string Word(const std::string& option);  // "" without one
    float One(const std::string& option, float usual, float least = -100000, float most = 100000);
    Vec3 Three(const std::string& option, Vec3 usual);

    // `group` numbers belong together: two for a point of a profile, say. Least and most count groups.
    std::vector<float> Numbers(const std::string& option, size_t group, size_t least, size_t most = 1000);

    void CheckAllAsked() const;  // an option that nobody asked for is a slip of the pen

private:
    std::map<std::string, std::vector<std::string>> options;
    std::vector<std::string> asked;
};
