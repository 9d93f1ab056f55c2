#include "game/hud/voice/VoiceDispatcher.h"

#include <stdexcept>

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/voice/VoiceManager.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/weapons/Weapon.h"
#include "rules/BonusType.h"

SCENE_CLASS(VoiceDispatcher, Component)

namespace {
using Key = VoiceEventKey;
using ShellType = GunShellInfo::ShellType;

constexpr float OTHERS_COMMAND_VOLUME = 0.75f;

bool IsMe(int playerId) {
    return playerId == BattleController::MyPlayerId();
}

bool IsMachineGun(ShellType shellType) {
    return shellType == ShellType::MachineGun;
}

void OnVoiceRequired(Key line) {
    VoiceManager::Play(line);
}

template <Key key>
void SayIfSet(bool isSet) {
    if (isSet) VoiceManager::Play(key);
}

template <Key key>
void SayIfMe(int playerId) {
    if (IsMe(playerId)) VoiceManager::Play(key);
}

void OnSACLOSAimed(const LockOn& lock) {
    if (lock.isLocked && IsMe(lock.playerId)) VoiceManager::Play(Key::SACLOSLaunchRequired);
}

// Only Halvren keeps silent here.
void OnTargetAimed(const AimedTarget& aim) {
    if (GameData::IsGame(Game::Halvren) || !IsMe(aim.playerId) || !aim.isAimed) return;
    const auto vehicle = BattleController::MyVehicle();
    if (vehicle && vehicle->GetWeapon(ShellType::Usual).IsReady()) VoiceManager::Play(Key::ShotRequired);
}

void OnShellHit(const TakenHit& hit) {
    if (IsMe(hit.victimId)) VoiceManager::Play(Key::ShellHit);
}

void OnDamageApplied(const AppliedDamage& hit) {
    if (IsMe(hit.attackerId)) VoiceManager::Play(IsMachineGun(hit.shellType) ? Key::GoodShotMachineGun : Key::GoodShot);
}

void OnShotMissed(const MissedShot& shot) {
    if (IsMe(shot.playerId)) VoiceManager::Play(IsMachineGun(shot.shellType) ? Key::MissedShotMachineGun : Key::MissedShot);
}

// Sent when the helicopter begins to fall. TankKilled follows when it explodes, and requests the same line; but that isn't played again so
// soon (VoiceClip::intervalLimitSeconds).
void OnHelicopterKilled(const HelicopterKill& kill) {
    if (IsMe(kill.attackerId)) VoiceManager::Play(Key::EnemyKilled);
}

void OnTankKilled(const Kill& kill) {
    // Where there are guided missiles, the voice doesn't speak of the player's own end.
    if (IsMe(kill.victimId) && !GameData::IsGame(withMissiles)) VoiceManager::Play(Key::MyTankDestroyed);
    if (IsMe(kill.attackerId) && kill.attackerId != kill.victimId) VoiceManager::Play(Key::EnemyKilled);
}

void OnItemTaken(const TakenItem& item) {
    if (!IsMe(item.takerId)) return;
    constexpr std::pair<BonusType, Key> lines[] = {{BonusType::Silver, Key::PickedUpBonusSilver},
                                                   {BonusType::Gold, Key::PickedUpBonusGold},
                                                   {BonusType::Experience, Key::PickedUpBonusExperience},
                                                   {BonusType::Fuel, Key::PickedUpBonusFuel},
                                                   {BonusType::Reload, Key::PickedUpBonusROF},
                                                   {BonusType::Attack, Key::PickedUpBonusDamage},
                                                   {BonusType::Health, Key::PickedUpBonusArmor}};
    for (const auto& [type, key] : lines)
        if (item.type == type) VoiceManager::Play(key);
}

// VoiceEventKey has these lines in the order of BattleChatCommands::Id.
void OnBattleChatCommand(const ChatCall& call) {
    constexpr int first = int(Key::ChatMyAttack), last = int(Key::ChatMyThanks);
    if (call.id < 0 || call.id > last - first) throw std::out_of_range("no voice line for the call " + std::to_string(call.id));
    VoiceManager::Play(static_cast<Key>(first + call.id), IsMe(call.playerId) ? 1 : OTHERS_COMMAND_VOLUME);
}
}

void VoiceDispatcher::WhenWoken() {
    // 1. Events that always have the same line.
    constexpr std::pair<EventId, Key> always[] = {
        {EventId::TankTakeDamageNeedVoice, Key::ShellHit}, {EventId::ModuleReceived, Key::ModuleDelivered},
        {EventId::VehicleInstalled, Key::VehicleInstall},  {EventId::GameUpdateRequired, Key::UpdateGameRequired},
        {EventId::QuestCompleted, Key::QuestCompleted},    {EventId::WeaponOverheated, Key::WeaponOverheated},
        {EventId::PatternExpired, Key::PatternConsumed},   {EventId::DecalExpired, Key::DecalConsumed}};
    for (const auto& line : always) Dispatcher::Subscribe(line.first, this, [key = line.second] { VoiceManager::Play(key); });

    // 2. Events where the line depends on who did what.
    const auto listen = [this]<class F>(EventFor<F> id, F handler) { Dispatcher::Subscribe(id, this, handler); };
    listen(EventId::VoiceRequired, OnVoiceRequired);
    listen(EventId::SACLOSLaunchRequired, SayIfSet<Key::SACLOSLaunchRequired>);
    listen(EventId::MissileThreat, SayIfSet<Key::MissileThreat>);
    listen(EventId::IRCMLaunchRequired, SayIfSet<Key::IRCMLaunchRequired>);
    listen(EventId::VehicleCrashing, SayIfMe<Key::Crashing>);
    listen(EventId::TankOutOfTime, SayIfMe<Key::BattleEndTimeouted>);
    listen(EventId::SACLOSAimed, OnSACLOSAimed);
    listen(EventId::TargetAimed, OnTargetAimed);
    listen(EventId::ShellHit, OnShellHit);
    listen(EventId::TankDamageApplied, OnDamageApplied);
    listen(EventId::TankShotMissed, OnShotMissed);
    listen(EventId::HelicopterKilled, OnHelicopterKilled);
    listen(EventId::TankKilled, OnTankKilled);
    listen(EventId::ItemTaken, OnItemTaken);
    listen(EventId::BattleChatCommand, OnBattleChatCommand);
    instance = this;
}
