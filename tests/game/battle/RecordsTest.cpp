#include <gtest/gtest.h>

#include "game/battle/bonuses/BonusInfo.h"
#include "game/battle/connection/PlayerDisconnectInfo.h"
#include "game/battle/connection/RoomCountryInfo.h"
#include "game/battle/course/TankData.h"
#include "game/vehicles/base/VehicleValue.h"

using Disconnect::PlayerDisconnectInfo;
using Matchmaking::RoomCountryInfo;

namespace {
template <class Record>
void ExpectSafeWhenCut(const Record& record, size_t needed) {
    const Bytes bytes = Record::Serialize(record);
    for (size_t length = 0; length < needed; ++length) EXPECT_THROW(Record::Deserialize(ByteView(bytes).first(length)), BadBytes) << length;
}
}

TEST(BattleRecords, TankDataComesBackWhole) {
    TankData tank;
    tank.playerId = 3;
    tank.playerName = "Zoë";
    tank.playerLevel = 12;
    tank.newbie = true;
    tank.socialPlatform = SocialPlatform::Facebook;
    tank.country = "fr";
    tank.patternId = 4;
    tank.decalId = 5;
    tank.maxArmor = 1000;
    tank.armor = 900;
    tank.attack = 70;
    tank.rocketAttack = 300;
    tank.speed = 13.5f;
    tank.rof = 1.25f;
    tank.teamId = 1;
    tank.profileId = -1;
    tank.vip = true;
    tank.regeneration = 2;
    tank.shield = 6;

    const Bytes bytes = TankData::Serialize(tank);
    constexpr size_t withoutTexts = 96;  // 20 numbers and the lengths of 4 texts, 4 bytes each
    EXPECT_EQ(bytes.size(), withoutTexts + std::string("Zoë").size() + std::string("fr").size());
    EXPECT_EQ(ByteView(bytes).last(4).front(), 0x3F) << "takenDamageRatio, a float of 1, stands at the end";
    EXPECT_EQ(TankData::Serialize(TankData::Deserialize(bytes).value()), bytes);
    EXPECT_EQ(TankData::Deserialize(bytes)->playerName, "Zoë");
    ExpectSafeWhenCut(tank, bytes.size());
}

TEST(BattleRecords, EachValueOfAVehicleHasARowAndTravels) {
    using Type = VehicleEffect::ParameterType;
    TankData tank;
    int number = 1;
    for (const EnumEntry& entry : EnumEntries(Type::None)) {
        const auto type = static_cast<Type>(entry.value);
        if (type == Type::None) continue;
        const VehicleValue* value = VehicleValue::Of(type);
        ASSERT_TRUE(value) << entry.name << " has no row in VehicleValue.cpp";
        value->Set(tank, ++number);
    }
    const TankData received = TankData::Deserialize(TankData::Serialize(tank)).value();
    for (const VehicleValue& value : VehicleValue::All())
        EXPECT_EQ(value.Get(received), value.Get(tank)) << "TankData.cpp doesn't send " << ToString(value.type);
}

TEST(BattleRecords, HaveTheBytesThatAllVersionsShare) {
    // The number is big-endian, the text's length little-endian. The text always takes two bytes.
    EXPECT_EQ(RoomCountryInfo::Serialize({"ru", 3}), (Bytes{0, 0, 0, 3, 2, 0, 0, 0, 'r', 'u'}));
    EXPECT_EQ(RoomCountryInfo::Serialize({"", 0}), Bytes(10));
    EXPECT_EQ(RoomCountryInfo::Deserialize(RoomCountryInfo::Serialize({"atlantis", 1}))->countryName, "**")
        << "too long for a country's code";
    ExpectSafeWhenCut(RoomCountryInfo{"ru", 3}, 10);

    // The profile, the time until which its place is kept, and the team.
    EXPECT_EQ(PlayerDisconnectInfo::Serialize({258, 1, 1}), (Bytes{0, 0, 1, 2, 0x3F, 0x80, 0, 0, 0, 0, 0, 1}));
    ExpectSafeWhenCut(PlayerDisconnectInfo{1, 2, 3}, 12);

    // Each bonus has its amount and its owner, 4 bytes each, and the time at which it appeared, 8 bytes. A bonus on a point of the map,
    // here the 7th, ends with the point's number, another 4 bytes. One that a vehicle has dropped has no such number.
    EXPECT_EQ(BonusInfo::Serialize({50, 0, 10, 2}).size(), 16u);
    const Bytes onPoint = BonusInfo::Serialize({50, 7, 10, 0});
    EXPECT_EQ(onPoint.size(), 20u);
    EXPECT_EQ(BonusInfo::Deserialize(onPoint)->pointIndex, 7);
    ExpectSafeWhenCut(BonusInfo{50, 0, 10, 2}, 16);
}
