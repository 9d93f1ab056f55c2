#include "engine/net/OrderedJson.h"

#include <gtest/gtest.h>

#include <string>

using nlohmann::ordered_json;

static constexpr size_t deepest = 4;  // lists and objects within each other

TEST(OrderedJson, ReadsWhatTheLibraryReads) {
    for (const char* text : {"7", "[]", R"({"z": {"b": [1, -2, {}], "a": [[0.5], null]}, "": "\u00e9", "y": true})",
                             R"({"twice": [1], "once": 2, "twice": {"last": 18446744073709551615}})"})
        EXPECT_EQ(ParseOrderedJson(text, deepest).dump(), ordered_json::parse(text).dump());

    std::string many = "{";  // more names than are compared one by one
    for (int i = 0; i < 300; ++i) many += '"' + std::to_string(i % 200) + "\": " + std::to_string(i) + ", ";  // a hundred come twice
    many += R"("a key that is longer than others": 1})";
    EXPECT_EQ(ParseOrderedJson(many, deepest).dump(), ordered_json::parse(many).dump());
    EXPECT_EQ(TryParseOrderedJson(many, deepest), ParseOrderedJson(many, deepest));

    for (const char* text : {"", "[1", "{} {}", R"({"a"})", "1e999", "[[[[[1]]]]]"}) {
        EXPECT_THROW(ParseOrderedJson(text, deepest), ordered_json::exception) << text;
        EXPECT_EQ(TryParseOrderedJson(text, deepest), std::nullopt) << text;
    }
}
