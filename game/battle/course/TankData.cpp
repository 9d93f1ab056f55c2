#include "game/battle/course/TankData.h"

#include <tuple>

#include "game/battle/course/PeerText.h"
#include "game/foundation/events/NetSerializersRegistration.h"

static const NetSerializersRegistration<TankData> registration(84);  // the type's code on the wire

namespace {
void WriteText(ByteWriter& to, const std::string& text) {
    to.Int32BigEndian(int(text.size()));
    to.Raw({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

std::string ReadText(ByteReader& from) {
    const int length = from.Int32BigEndian();
    if (length <= 0) return {};
    const ByteView text = from.Take(size_t(length));
    return PeerText({reinterpret_cast<const char*>(text.data()), text.size()});
}

// The order of the fields on the wire, which all versions of the game share.
auto Fields(auto& data) {
    return std::tie(data.playerId, data.playerLevel, data.playerName, data.country, data.maxArmor, data.armor, data.attack,
                    data.rocketAttack, data.speed, data.rof, data.ircmRof, data.newbie, data.socialPlatform, data.socialUID, data.patternId,
                    data.teamId, data.decalId, data.hideMyFlag, data.profileId, data.vip, data.clanName, data.regeneration, data.shield,
                    data.takenDamageRatio);
}
}

Bytes TankData::Serialize(const TankData& data) {
    Bytes bytes;
    ByteWriter to(bytes);
    const auto write = [&]<class T>(const T& field) {
        if constexpr (std::is_same_v<T, std::string>)
            WriteText(to, field);
        else if constexpr (std::is_same_v<T, float>)
            to.FloatBigEndian(field);
        else
            to.Int32BigEndian(int(field));
    };
    std::apply([&](const auto&... field) { (write(field), ...); }, Fields(data));
    return bytes;
}

std::optional<TankData> TankData::Deserialize(ByteView bytes) {
    ByteReader from(bytes);
    TankData data;
    const auto read = [&]<class T>(T& field) {
        if constexpr (std::is_same_v<T, std::string>)
            field = ReadText(from);
        else if constexpr (std::is_same_v<T, float>)
            field = from.FloatBigEndian();
        else if constexpr (std::is_same_v<T, bool>)
            field = from.Int32BigEndian() == 1;
        else
            field = static_cast<T>(from.Int32BigEndian());
    };
    std::apply([&](auto&... field) { (read(field), ...); }, Fields(data));
    return data;
}
