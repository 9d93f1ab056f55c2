#pragma once

#include <random>
#include <string>

// Damages an input once, in a way that suits its form. Damage to bytes alone would seldom get past a parser.
class Damage {
public:
    enum class Form {
        Bytes,  // with little-endian numbers in it
        Text,   // JSON from where a line begins with a bracket, and any other text with numbers in it
    };

    // If it is guided, libFuzzer does some of the damage, because it has seen what the reader compares with. All else follows
    // from the seed.
    Damage(unsigned seed, bool isGuided) : random(seed), isGuided(isGuided) { random.discard(2); }  // neighbouring seeds begin alike

    void To(std::string& input, Form form);

private:
    void ToBytes(std::string& bytes);
    void ToBinaryNumber(std::string& bytes);
    void ToWrittenNumber(std::string& text);
    void ToJson(std::string& text, size_t start);
    void ToPlainText(std::string& text) { Below(3) ? ToBytes(text) : ToWrittenNumber(text); }

    size_t Below(size_t end) { return random() % end; }
    template <class List>
    const auto& OneOf(const List& list) {
        return list[Below(std::size(list))];
    }

    std::minstd_rand random;
    bool isGuided;
};
