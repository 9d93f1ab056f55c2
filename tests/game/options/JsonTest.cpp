#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/link/profile/Price.h"
#include "game/link/requests/JsonPrefs.h"

TEST(Json, IsReadByPathsAndConverted) {
    const JsonPrefs prefs(R"({"a": {"b": "12", "null": null}, "half": 12.5, "odd": 13.5, "word": "x", "list": [4, {"c": 5}], "yes": "TRUE",
        "maybe": "yes", "two": 2, "grouped": "1,234.5", "comma": "1,25", "huge": 3000000000, "price": {"currency": "gOLD", "value": "7"},
        "odd price": {"currency": "shells", "value": 1}})");
    EXPECT_EQ(prefs.ValueInt("/a//b/", 7), 12);
    EXPECT_EQ(prefs.ValueInt("half"), 12);
    EXPECT_EQ(prefs.ValueInt("odd"), 14) << "a half goes to the even neighbour";
    EXPECT_EQ(prefs.ValueInt("word", 7), 7);
    EXPECT_EQ(prefs.ValueInt("a/null", 7), 0);
    EXPECT_EQ(prefs.ValueInt("half/b", 7), 7);
    EXPECT_EQ(prefs.ValueInt("huge", 7), 7) << "too much for an int";
    EXPECT_EQ(prefs.ValueLong("huge"), 3000000000);
    EXPECT_EQ(prefs.ValueInt("list/0"), 4);
    EXPECT_EQ(prefs.ValueInt("list/1/c"), 5);
    EXPECT_EQ(prefs.ValueInt("list/2", 7), 7);
    EXPECT_EQ(prefs.ValueInt("list/-1", 7), 7);
    EXPECT_TRUE(prefs.ValueBool("yes"));
    EXPECT_TRUE(prefs.ValueBool("two"));
    EXPECT_FALSE(prefs.ValueBool("maybe"));
    EXPECT_EQ(prefs.ValueDouble("grouped"), 1234.5);
    EXPECT_EQ(prefs.ValueDouble("comma"), 1.25);
    EXPECT_EQ(prefs.ValueString("half"), "12.5");
    EXPECT_EQ(prefs.ValueString("a/null", "no"), "");
    EXPECT_TRUE(prefs.Contains("a/null"));
    EXPECT_FALSE(prefs.Contains("a/c"));
    EXPECT_EQ(prefs.ValuePrice("price"), ProfileInfo::Price::Gold(7));
    EXPECT_FALSE(prefs.ValuePrice("odd price"));
    EXPECT_FALSE(prefs.ValuePrice("word"));
    EXPECT_EQ(prefs.ValueObjectList("word").size(), 0u);
}

TEST(Json, IsReadInGroups) {
    JsonPrefs prefs(R"({"x": {"z": 1, "y": {"z": 2}}, "k": {"a": 1, "b": {}, "c": [1], "d": null}})");
    prefs.BeginGroup("x/y");
    EXPECT_EQ(prefs.ValueInt("z"), 2);
    prefs.EndGroup();
    EXPECT_EQ(prefs.ValueInt("z"), 1);
    EXPECT_EQ(prefs.Group(), "x");
    prefs.EndGroup();
    prefs.BeginGroup("k");
    EXPECT_EQ(prefs.ChildKeys(), (std::vector<std::string>{"a", "d"}));
    EXPECT_EQ(prefs.ChildGroups(), (std::vector<std::string>{"b", "c"}));
    prefs.BeginGroup("nowhere");
    EXPECT_EQ(prefs.ValueInt("a", 7), 7);
    EXPECT_TRUE(prefs.ChildKeys().empty());
}

TEST(Json, ThatIsBrokenGivesDefaults) {
    Log::Record log;
    for (const std::string& text : {std::string("{"), std::string(), std::string("\xff"), std::string(100000, '['), std::string("null")}) {
        const JsonPrefs prefs(text);
        EXPECT_EQ(prefs.ValueInt("a", 7), 7);
        EXPECT_FALSE(prefs.GetDataAsDictionary());
    }
    EXPECT_TRUE(log.Has(Log::Level::Error, "Can't deserialize JSON data"));
    EXPECT_TRUE(log.Has(Log::Level::Warning, "Deserialized data is null"));
}

TEST(Json, RequiredKeysAreExtractedOrLogged) {
    using namespace CollectionExtensions;
    Log::Record log;
    const Json dict = ParseJson(R"({"n": 6.5, "text": "12a", "gold": "GOLD", "one": 1, "typo": "silverr", "null": null, "flag": true})");
    int n = 3;
    EXPECT_TRUE(Extract(dict, "n", n));
    EXPECT_EQ(n, 6);
    EXPECT_FALSE(Extract(dict, "text", n));
    EXPECT_FALSE(Extract(dict, "none", n));
    EXPECT_EQ(n, 6);
    EXPECT_TRUE(log.Has(Log::Level::Error, "Value with key 'text' is string, number expected."));
    EXPECT_TRUE(log.Has(Log::Level::Error, "No value with key 'none'"));

    // Missing values with a default aren't logged, and neither are texts that name no enumerator.
    const size_t lines = log.Lines().size();
    EXPECT_EQ(ExtractOrDefault(dict, "null", 2.5f), 2.5f);
    EXPECT_EQ(ExtractOrDefault<std::string>(dict, "flag"), "True");
    auto currency = ProfileInfo::PriceCurrency::Silver;
    EXPECT_TRUE(Extract(dict, "gold", currency));
    EXPECT_EQ(currency, ProfileInfo::PriceCurrency::Gold);
    EXPECT_EQ(ExtractOrDefault<ProfileInfo::PriceCurrency>(dict, "one"), ProfileInfo::PriceCurrency::Gold);
    EXPECT_FALSE(Extract(dict, "typo", currency));
    EXPECT_EQ(log.Lines().size(), lines);
}
