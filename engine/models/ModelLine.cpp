#include "engine/models/ModelLine.h"

#include <algorithm>
#include <sstream>

#include "engine/models/ContentLines.h"

ModelLine::ModelLine(const std::string& text) {
    std::istringstream words(text);
    words >> kind;
    std::vector<std::string>* values = nullptr;
    bool wordExpected = false;
    for (std::string word; words >> word; wordExpected = word == "colour" || word == "axis") {  // all other options have numbers
        // A ground's colours have options of their own: 'grass #7FA548'.
        const bool isValue = wordExpected || ReadNumber(word) || word[0] == '#';
        if (!isValue) {
            values = &options[word];
        } else if (values) {
            values->push_back(word);
        } else {
            throw LineMistake("a name was expected before '" + word + "'");
        }
    }
}

bool ModelLine::Has(const std::string& option) {
    asked.push_back(option);
    return options.contains(option);
}

std::string ModelLine::Word(const std::string& option) {
    return Has(option) && !options[option].empty() ? options[option][0] : "";
}

std::vector<float> ModelLine::Numbers(const std::string& option, size_t group, size_t least, size_t most) {
    std::vector<float> numbers;
    if (!Has(option)) {
        if (least > 0) throw LineMistake("'" + kind + "' needs '" + option + "'");
        return numbers;
    }
    for (const std::string& word : options[option])
        if (const auto number = ReadNumber(word)) numbers.push_back(*number);
    const size_t count = numbers.size();
    if (count == 0 || count % group || count < least * group || count > most * group)
        throw LineMistake("'" + option + "' needs " + (most == 1 ? std::to_string(group) : "groups of " + std::to_string(group)) +
                          " numbers" + (least > 1 ? ", at least " + std::to_string(least) + " groups" : ""));
    return numbers;
}

float ModelLine::One(const std::string& option, float usual, float least, float most) {
    const auto numbers = Numbers(option, 1, 0, 1);
    if (numbers.empty()) return usual;
    if (numbers[0] >= least && numbers[0] <= most) return numbers[0];
    std::ostringstream words;
    words << "'" << option << "' must lie between " << least << " and " << most;
    throw LineMistake(words.str());
}

Vec3 ModelLine::Three(const std::string& option, Vec3 usual) {
    const auto numbers = Numbers(option, 3, 0, 1);
    return numbers.empty() ? usual : Vec3{numbers[0], numbers[1], numbers[2]};
}

void ModelLine::CheckAllAsked() const {
    for (const auto& [option, values] : options)
        if (std::ranges::find(asked, option) == asked.end()) throw LineMistake("'" + kind + "' has no option '" + option + "'");
}
