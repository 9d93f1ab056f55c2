#include "game/battle/course/InstantiationData.h"

namespace {
Shared<TankData> ReadTankData(const NetValue& value) {
    return Shared<TankData>::Make(value.As<TankData>());
}
}

InstantiationDataBot& InstantiationDataPlayer::AsBot() {
    return dynamic_cast<InstantiationDataBot&>(*this);
}

NetValue::Array InstantiationDataPlayer::GetObjectArray() const {
    return {*VehicleData, SuperWeaponId, VehicleId};
}

void InstantiationDataPlayer::Parse(const NetValue::Array& data) {
    VehicleData = ReadTankData(data.at(0));
    SuperWeaponId = data.at(1).As<int>();
    VehicleId = data.at(2).As<int>();
}

NetValue::Array InstantiationDataBot::GetObjectArray() const {
    return {*VehicleData, int(BotBehaviour), KickBotAt, SuperWeaponId, VehicleId};
}

void InstantiationDataBot::Parse(const NetValue::Array& data) {
    VehicleData = ReadTankData(data.at(0));
    BotBehaviour = static_cast<BotBehaviours>(data.at(1).As<int>());
    KickBotAt = data.at(2).As<double>();
    SuperWeaponId = data.at(3).As<int>();
    VehicleId = data.at(4).As<int>();
}

InstantiationDataSuperWeapon& InstantiationDataConsumable::AsSuperWeapon() {
    return dynamic_cast<InstantiationDataSuperWeapon&>(*this);
}

NetValue::Array InstantiationDataConsumable::GetObjectArray() const {
    return {OwnerId, ConsumableId};
}

void InstantiationDataConsumable::Parse(const NetValue::Array& data) {
    OwnerId = data.at(0).As<int>();
    ConsumableId = data.at(1).As<int>();
}

NetValue::Array InstantiationDataSuperWeapon::GetObjectArray() const {
    return {OwnerId, ConsumableId, TargetId, AimPointLocalToTarget};
}

void InstantiationDataSuperWeapon::Parse(const NetValue::Array& data) {
    InstantiationDataConsumable::Parse(data);
    TargetId = data.at(2).As<int>();
    AimPointLocalToTarget = data.at(3).As<Vec3>();
}

NetValue::Array InstantiationDataBonus::GetObjectArray() const {
    return {BonusInfo};
}

void InstantiationDataBonus::Parse(const NetValue::Array& data) {
    BonusInfo = data.at(0).As<::BonusInfo>();
}
