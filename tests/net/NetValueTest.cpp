#include "engine/net/NetValue.h"

#include <gtest/gtest.h>

namespace {
struct Country {
    std::string name;
    bool operator==(const Country&) const = default;
};

void RegisterCountry() {
    NetValue::Register<Country>(
        /*code=*/82, [](const Country& country) { return Bytes(country.name.begin(), country.name.end()); },
        [](ByteView bytes) -> std::optional<Country> {
            if (bytes.size() != 2) return {};
            return Country{{bytes.begin(), bytes.end()}};
        });
}

NetValue Travelled(const NetValue& value) {
    const Bytes bytes = value.ToBytes();
    ByteReader skipping(bytes);
    EXPECT_EQ(NetValue::Skip(skipping).size(), bytes.size()) << value.ToString();
    return NetValue::FromBytes(bytes);
}

template <class T>
void ExpectSame(const T& sent) {
    EXPECT_EQ(Travelled(sent).template As<T>(), sent) << NetValue(sent).ToString();
}
}

TEST(NetValue, ArrivesAsTheVeryTypeThatWasSent) {
    RegisterCountry();
    ExpectSame(true);
    ExpectSame(uint8_t(200));
    ExpectSame(int16_t(-300));
    ExpectSame(-70'000);
    ExpectSame(1.5f);
    ExpectSame(0.1);
    ExpectSame(std::string("a\0b", 3));
    ExpectSame(Vec3{1, 2, 3});
    ExpectSame(Quat{1, 2, 3, 4});
    ExpectSame(Country{"de"});
    ExpectSame(std::vector<Country>{{"de"}, {"fr"}});
    EXPECT_TRUE(Travelled({}).IsNone());
    const NetValue nested = NetValue::Table{{"id", 5}, {"data", NetValue::Array{"bot", Country{"fr"}, {}, NetValue::Table{}}}};
    EXPECT_EQ(Travelled(nested).ToBytes(), nested.ToBytes());

    EXPECT_THROW(Travelled(5).As<float>(), WrongType);
    EXPECT_THROW(Travelled(5).As<Country>(), WrongType);
    EXPECT_THROW(Travelled({}).As<int>(), WrongType);
    EXPECT_LT(NetValue(NetValue::Array(30'000)).ToString().size(), 5000u) << "which is what an exception tells";
}

TEST(NetValue, WhatCanNotBeReadIsRefused) {
    RegisterCountry();
    EXPECT_TRUE(Travelled(Country{"too long"}).IsNone()) << "its reader gives none";
    // A list loses only the values that its reader refuses.
    EXPECT_EQ(Travelled(std::vector<Country>{{"de"}, {""}}).As<std::vector<Country>>().size(), 1u);
    struct Unknown {};
    EXPECT_THROW(NetValue(Unknown{}).ToBytes(), std::logic_error);

    Bytes deep;
    for (int i = 0; i < 10'000; ++i) deep.insert(deep.end(), {10, 1, 0});  // an array with an array with ...
    // Each begins with its Tag: none, an unknown one, numbers and lists that break off, a byte too many, and lists without end.
    const Bytes bad[] = {{}, {99}, {4, 1, 2}, {7, 5, 0, 'a'}, {10, 255, 255, 0}, {12, 1, 0, 0}, {1, 1, 1}, deep};
    for (const Bytes& bytes : bad) EXPECT_THROW(NetValue::FromBytes(bytes), BadBytes) << bytes.size();
}
