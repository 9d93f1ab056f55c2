#pragma once

#include "engine/net/NetValue.h"
#include "engine/objects/Shared.h"
#include "game/battle/bonuses/BonusInfo.h"
#include "game/battle/course/BotBehaviours.h"
#include "game/battle/course/TankData.h"

// The data with which each player's device creates an object of a battle. It is sent as a list of values:
//     auto data = InstantiationDataBase::Parse<InstantiationDataPlayer>(view->instantiationData);
// Parse throws if a value is missing or has another type.
struct InstantiationDataBase {
    virtual ~InstantiationDataBase() = default;
    virtual NetValue::Array GetObjectArray() const = 0;
    virtual void Parse(const NetValue::Array& data) = 0;

    template <class T>
    static Shared<T> Parse(const NetValue::Array& data) {
        auto record = Shared<T>::Make();
        record->Parse(data);
        return record;
    }
};

struct InstantiationDataBot;

struct InstantiationDataPlayer : InstantiationDataBase {
    InstantiationDataPlayer() = default;
    InstantiationDataPlayer(Shared<TankData> vehicleData, int superWeaponId, int vehicleId)
        : VehicleId(vehicleId), VehicleData(std::move(vehicleData)), SuperWeaponId(superWeaponId) {}

    int VehicleId = 0;  // in the catalogue
    Shared<TankData> VehicleData;
    int SuperWeaponId = 0;  // 0: none

    InstantiationDataBot& AsBot();  // throws if it is a player's

    NetValue::Array GetObjectArray() const override;
    void Parse(const NetValue::Array& data) override;

    // Spare: nothing calls these.
    bool HasSuperWeapon() const { return SuperWeaponId > 0; }
};

struct InstantiationDataBot : InstantiationDataPlayer {
    InstantiationDataBot() = default;
    InstantiationDataBot(Shared<TankData> vehicleData, BotBehaviours behaviour, double kickBotAt, int superWeaponId, int vehicleId)
        : InstantiationDataPlayer(std::move(vehicleData), superWeaponId, vehicleId), BotBehaviour(behaviour), KickBotAt(kickBotAt) {}

    BotBehaviours BotBehaviour = BotBehaviours::Target;
    double KickBotAt = 0;  // when it leaves, on the room server's clock

    NetValue::Array GetObjectArray() const override;
    void Parse(const NetValue::Array& data) override;
};

struct InstantiationDataSuperWeapon;

struct InstantiationDataConsumable : InstantiationDataBase {
    InstantiationDataConsumable() = default;
    InstantiationDataConsumable(int ownerId, int consumableId) : OwnerId(ownerId), ConsumableId(consumableId) {}

    int OwnerId = 0;  // the player who used it
    int ConsumableId = 0;

    NetValue::Array GetObjectArray() const override;
    void Parse(const NetValue::Array& data) override;

    // Spare: nothing calls these.
    InstantiationDataSuperWeapon& AsSuperWeapon();  // throws when it is none
};

struct InstantiationDataSuperWeapon : InstantiationDataConsumable {
    InstantiationDataSuperWeapon() = default;
    InstantiationDataSuperWeapon(int ownerId, int consumableId, int targetId, Vec3 aimPointLocalToTarget)
        : InstantiationDataConsumable(ownerId, consumableId), TargetId(targetId), AimPointLocalToTarget(aimPointLocalToTarget) {}

    int TargetId = -1;  // the player who is aimed at; -1: nobody
    Vec3 AimPointLocalToTarget;

    NetValue::Array GetObjectArray() const override;
    void Parse(const NetValue::Array& data) override;
};

struct InstantiationDataBonus : InstantiationDataBase {
    InstantiationDataBonus() = default;
    explicit InstantiationDataBonus(::BonusInfo info) : BonusInfo(info) {}

    ::BonusInfo BonusInfo;

    NetValue::Array GetObjectArray() const override;
    void Parse(const NetValue::Array& data) override;
};
