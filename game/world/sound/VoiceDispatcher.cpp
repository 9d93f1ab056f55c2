#include "game/world/sound/VoiceDispatcher.h"

#include <stdexcept>

#include "engine/data/SceneClass.h"
#include "game/battle/bonuses/BonusType.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/weapons/Weapon.h"
#include "game/world/sound/VoiceManager.h"

SCENE_CLASS(VoiceDispatcher, Component)

namespace {
using Key = VoiceEventKey;
using ShellType = GunShellInfo::ShellType;

constexpr float OTHERS_CALL_VOLUME = 0.75f;

bool IsMe(int playerId) {
    return playerId == BattleController::MyPlayerId();
}

bool IsMachineGun(int shellType) {
    return shellType == static_cast<int>(ShellType::MachineGun);
}

void OnVoiceRequired(const EventInfo_I& request) {
    VoiceManager::Play(static_cast<Key>(request.int1));
}

template <Key key>
void SayIfSet(const EventInfo_B& state) {
    if (state.bool1) VoiceManager::Play(key);
}

template <Key key>
void SayIfMe(const EventInfo_I& player) {
    if (IsMe(player.int1)) VoiceManager::Play(key);
}

void OnSACLOSAimed(const EventInfo_IB& lock) {
    if (lock.bool1 && IsMe(lock.int1)) VoiceManager::Play(Key::SACLOSLaunchRequired);
}

void OnTargetAimed(const EventInfo_IIB& aim) {
    if (GameData::IsGame(Game::Halvren) || !IsMe(aim.int1) || !aim.bool1) return;
    const auto vehicle = BattleController::MyVehicle();
    if (vehicle && vehicle->GetWeapon(ShellType::Usual).IsReady()) VoiceManager::Play(Key::ShotRequired);
}

void OnShellHit(const EventInfo_U& hit) {
    if (IsMe(hit[0].As<int>())) VoiceManager::Play(Key::ShellHit);
}

void OnDamageApplied(const EventInfo_U& hit) {
    if (IsMe(hit[2].As<int>())) VoiceManager::Play(IsMachineGun(hit[3].As<int>()) ? Key::GoodShotMachineGun : Key::GoodShot);
}

void OnShotMissed(const EventInfo_II& shot) {
    if (IsMe(shot.int1)) VoiceManager::Play(IsMachineGun(shot.int2) ? Key::MissedShotMachineGun : Key::MissedShot);
}

void OnHelicopterKilled(const EventInfo_IIV& kill) {
    if (IsMe(kill.int2)) VoiceManager::Play(Key::EnemyKilled);
}

void OnTankKilled(const EventInfo_III& kill) {
    const Game mourning = Game::Drovane | Game::Yselle | Game::Nortage | Game::Quillon | Game::Pemzik | Game::Orvalis;
    if (IsMe(kill.int1) && GameData::IsGame(mourning)) VoiceManager::Play(Key::MyTankDestroyed);
    if (IsMe(kill.int2) && kill.int2 != kill.int1) VoiceManager::Play(Key::EnemyKilled);
}

void OnItemTaken(const EventInfo_III& item) {
    if (!IsMe(item.int3)) return;
    constexpr std::pair<BonusType, Key> lines[] = {{BonusType::Silver, Key::PickedUpBonusSilver},
                                                   {BonusType::Gold, Key::PickedUpBonusGold},
                                                   {BonusType::Experience, Key::PickedUpBonusExperience},
                                                   {BonusType::Fuel, Key::PickedUpBonusFuel},
                                                   {BonusType::Reload, Key::PickedUpBonusROF},
                                                   {BonusType::Attack, Key::PickedUpBonusDamage},
                                                   {BonusType::Health, Key::PickedUpBonusArmor}};
    for (const auto& [type, key] : lines)
        if (item.int1 == static_cast<int>(type)) VoiceManager::Play(key);
}

void OnBattleChatCommand(const EventInfo_U& call) {
    constexpr int first = static_cast<int>(Key::ChatMyAttack), last = static_cast<int>(Key::ChatMyThanks);
    const int command = call[1].As<int>();
    if (command < 0 || command > last - first) throw std::out_of_range("there is no battle chat command " + std::to_string(command));
    VoiceManager::Play(static_cast<Key>(first + command), IsMe(call[0].As<int>()) ? 1 : OTHERS_CALL_VOLUME);
}

template <class Payload>
void Listen(VoiceDispatcher* owner, EventId id, void (*handler)(const Payload&)) {
    Dispatcher::Subscribe(id, {owner, [handler](EventId, EventInfo* info) {
                                   if (const auto* payload = info->As<Payload>()) handler(*payload);
                               }});
}
}

void VoiceDispatcher::WhenWoken() {
    // 1. Events that always have the same line.
    constexpr std::pair<EventId, Key> always[] = {
        {EventId::TankTakeDamageNeedVoice, Key::ShellHit}, {EventId::ModuleReceived, Key::ModuleDelivered},
        {EventId::VehicleInstalled, Key::VehicleInstall},  {EventId::GameUpdateRequired, Key::UpdateGameRequired},
        {EventId::QuestCompleted, Key::QuestCompleted},    {EventId::WeaponOverheated, Key::WeaponOverheated},
        {EventId::PatternExpired, Key::PatternConsumed},   {EventId::DecalExpired, Key::DecalConsumed}};
    for (const auto& line : always) Dispatcher::Subscribe(line.first, {this, [key = line.second] { VoiceManager::Play(key); }});

    // 2. Those where it depends on who did what.
    Listen(this, EventId::VoiceRequired, OnVoiceRequired);
    Listen(this, EventId::SACLOSLaunchRequired, SayIfSet<Key::SACLOSLaunchRequired>);
    Listen(this, EventId::MissileThreat, SayIfSet<Key::MissileThreat>);
    Listen(this, EventId::IRCMLaunchRequired, SayIfSet<Key::IRCMLaunchRequired>);
    Listen(this, EventId::VehicleCrashing, SayIfMe<Key::Crashing>);
    Listen(this, EventId::TankOutOfTime, SayIfMe<Key::BattleEndTimeouted>);
    Listen(this, EventId::SACLOSAimed, OnSACLOSAimed);
    Listen(this, EventId::TargetAimed, OnTargetAimed);
    Listen(this, EventId::ShellHit, OnShellHit);
    Listen(this, EventId::TankDamageApplied, OnDamageApplied);
    Listen(this, EventId::TankShotMissed, OnShotMissed);
    Listen(this, EventId::HelicopterKilled, OnHelicopterKilled);
    Listen(this, EventId::TankKilled, OnTankKilled);
    Listen(this, EventId::ItemTaken, OnItemTaken);
    Listen(this, EventId::BattleChatCommand, OnBattleChatCommand);
    instance = this;
}
