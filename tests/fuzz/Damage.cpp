/*
 * Makes one random change to an input. To chooses by form: bytes get a small edit or a binary
 * number written over them, while text is searched for JSON, whose values are replaced, removed,
 * doubled or, if they are strings, unpacked and damaged in turn by To. Every choice draws from the
 * one generator, so an added or reordered draw changes what all later ones give for the same seed.
 */
#include "tests/fuzz/Damage.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cctype>
#include <cfloat>
#include <climits>
#include <cmath>
#include <cstdint>
#include <nlohmann/json.hpp>
#include <vector>

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t most);

namespace {
// Limits, and ids of objects in a battle as ViewId.h makes them. 2001 is the second that player 1 made as the master; ids of the player's
// own objects are a billion higher.
constexpr int oddInts[] = {0, 1, 2, 3, 7, -1, 1000, 1001, 2001, 2002, 3001, 65536, 1'000'001'001, INT_MAX, INT_MAX - 1, INT_MIN};
// 3e9 is too large for an int and 1e19 for a signed 64-bit integer, so they try conversions as
// well as arithmetic.
constexpr float oddFloats[] = {NAN, INFINITY, -INFINITY, FLT_MAX, -FLT_MAX, 1e19f, 3e9f, 1e6f, -1e6f, 1e-30f, FLT_TRUE_MIN, -1, 0.5f, -0.f};
constexpr const char* oddNumbers[] = {"0",
                                      "1",
                                      "-1",
                                      "2",
                                      "7",
                                      "1000",
                                      "99999",
                                      "-99999",
                                      "0.5",
                                      "-0.0",
                                      "1e-30",
                                      "1e-300",
                                      "1e30",
                                      "-1e300",
                                      "2147483647",
                                      "-2147483648",
                                      "2147483648",
                                      "9223372036854775807",
                                      "-9223372036854775808",
                                      "18446744073709551615"};
constexpr const char* oddValues[] = {"null",       "true",      "false",       R"("")", R"("0")", R"("-1")", R"("NaN")", R"("1e99")",
                                     R"("{0}{7")", R"("../x")", R"("\u0000")", "[]",    "[[]]",   "[null]",  "{}",       R"({"":{}})"};

struct Value {
    size_t member, begin, end;  // `member` is where its key begins, if it has one
    bool isInList;
};

// Does without the JSON parser, which would take longer than most of the code under test. In damaged JSON, it finds what looks like values.
const std::vector<Value>& ValuesOf(std::string_view text, size_t at) {
    // Kept between calls to save allocations. The next call overwrites the list that the last one
    // returned.
    static std::vector<Value> values;
    static std::vector<size_t> open;
    values.clear();
    open.clear();
    // `key` is npos while no key waits for its value. In {"a":[1,2]}, the list gets member 1,
    // begin 5 and, once its bracket closes, end 10; the 1 in it has member and begin 6, end 7, and
    // isInList set.
    for (size_t key = text.npos; at < text.size();) {
        const size_t begin = at;
        const char first = text[at++];
        if ((first == '}' || first == ']') && !open.empty()) {
            values[open.back()].end = at;
            open.pop_back();
        }
        if (first == '}' || first == ']' || first == ',' || first == ':' || first <= ' ') continue;

        const bool opens = first == '{' || first == '[';
        if (first == '"') {
            while (at < text.size() && text[at] != '"') at += text[at] == '\\' ? 2 : 1;
            // An escape at the very end or a missing quote can carry `at` past the text, so it is
            // capped here.
            at = std::min(at + 1, text.size());
        } else if (!opens) {
            while (at < text.size() && text[at] != ',' && text[at] != '}' && text[at] != ']') ++at;
        }
        if (first == '"' && at < text.size() && text[at] == ':') {
            key = begin;
            continue;
        }
        values.push_back({std::min(key, begin), begin, at, !open.empty() && key == text.npos});
        if (opens) open.push_back(values.size() - 1);
        key = text.npos;
    }
    return values;
}
}

void Damage::To(std::string& input, Form form) {
    if (form == Form::Bytes) return Below(3) ? ToBytes(input) : ToBinaryNumber(input);
    const size_t start = input.find_first_of("{[");
    const bool isJson = start != input.npos && (start == 0 || input[start - 1] == '\n');
    // One JSON input in eight is damaged as plain text, which may break its syntax.
    if (isJson && Below(8) > 0)
        ToJson(input, start);
    else
        ToPlainText(input);
}

void Damage::ToBytes(std::string& bytes) {
    const size_t size = bytes.size();
    if (isGuided) {
        // Gives libFuzzer room to add up to 32 bytes; the length it returns then cuts off what it
        // didn't use.
        bytes.resize(size + 32);
        return bytes.resize(LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(bytes.data()), size, bytes.size()));
    }
    const size_t at = Below(size + 1), length = Below(4), chance = Below(4);
    if (chance == 0)
        bytes.erase(at, 1 + length);
    else if (chance == 1)
        bytes.insert(at, bytes.substr(Below(size + 1), 1 + length));
    else
        bytes.replace(at, 1, 1, char(random()));
}

void Damage::ToBinaryNumber(std::string& bytes) {
    const auto put = [&](auto number) {
        auto raw = std::bit_cast<std::array<char, sizeof number>>(number);
        if (Below(8) == 0) std::ranges::reverse(raw);  // some records have them the other way round
        // The length never changes, and an input shorter than the number stays as it is. In 10
        // bytes, a 4-byte number can start at 0 to 6.
        if (bytes.size() >= raw.size()) std::ranges::copy(raw, bytes.begin() + Below(bytes.size() - raw.size() + 1));
    };
    const size_t chance = Below(12);
    if (chance == 0) return put(double(OneOf(oddFloats)));
    if (chance < 4) return put(OneOf(oddFloats));
    if (chance < 8) return put(OneOf(oddInts));
    // The cast decides how much is written: one byte, not a whole size_t.
    put(uint8_t(Below(20)));  // a kind of message or value, a count, a player
}

void Damage::ToWrittenNumber(std::string& text) {
    const size_t digit = text.find_first_of("0123456789", Below(text.size() + 1));
    if (digit == text.npos) return ToBytes(text);
    // Goes back to the start of the number, wherever in it the search hit. In "hp=-12.5;", any
    // digit found leads to begin 3, and "-12.5" is replaced. If nothing comes before the number,
    // npos + 1 wraps to 0.
    const size_t begin = text.find_last_not_of("0123456789.-", digit) + 1;
    text.replace(begin, text.find_first_not_of("0123456789.", digit) - begin, OneOf(oddNumbers));
}

void Damage::ToJson(std::string& text, size_t start) {
    // Never empty, as OneOf requires, because `start` is at a bracket and that counts as the first
    // value.
    const auto& values = ValuesOf(text, start);
    // These must be copies: damaging a string below can lead back into ToJson, which refills the
    // list.
    const auto [member, begin, end, isInList] = OneOf(values);
    const auto replace = [&](const std::string& by) { text.replace(begin, end - begin, by); };
    const bool isText = text[begin] == '"', isNumber = std::isdigit(uint8_t(text[end - 1]));
    const size_t chance = Below(10);

    if (chance == 0) {
        const Value& other = OneOf(values);
        replace(text.substr(other.begin, other.end - other.begin));
    } else if (chance == 1 && member > start) {
        // In {"a":1,"b":2}, removing b takes the comma at 6 and leaves {"a":1}; removing a takes
        // the comma behind it and leaves {"b":2}. At the end of the text, text[end] is a null
        // character, which counts as last.
        const bool isLast = text[end] != ',';  // then the comma before it goes, too, otherwise the one after it
        const size_t from = isLast && text[member - 1] == ',' ? member - 1 : member, to = isLast ? end : end + 1;
        text.erase(from, to - from);
    } else if (chance == 2 && isInList) {
        text.insert(end, "," + text.substr(begin, end - begin));
    } else if (chance < 8 && isText) {
        nlohmann::json value = nlohmann::json::parse(text.begin() + begin, text.begin() + end, nullptr, false);
        if (!value.is_string()) return ToBytes(text);
        To(value.get_ref<std::string&>(), Form::Text);
        // Damage may have left invalid UTF-8, on which dump would throw by default; here it puts a
        // replacement character.
        replace(value.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace));
    } else if (chance < 5 && isNumber) {
        // Gives -4 to 35. The cast comes before the subtraction because size_t would wrap below 0.
        replace(std::to_string(int(Below(40)) - 4));
    } else {
        const size_t numbersInFour = isNumber ? 3 : 1;
        replace(Below(4) < numbersInFour ? OneOf(oddNumbers) : OneOf(oddValues));
    }
}
