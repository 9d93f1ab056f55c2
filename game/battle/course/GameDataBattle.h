#pragma once

#include "game/battle/connection/GameManagerConstants.h"

class JsonPrefs;

// What the game server configures about battles. Times are in seconds unless said otherwise, pings in milliseconds. Options that it leaves
// out keep the values given here.
namespace GameData {
inline int maxPlayers = 10;
inline int respawnTime = 10;              // until a destroyed vehicle returns
inline int minPlayersForBattleStart = 1;  // spare: nothing uses it
inline float maxInactivityTime = 60;      // a player who neither drives nor fires for longer is removed
inline float BattleDuration = 300;
inline int maxPing = 300, maxMasterPing = 300;  // for a player and for the master; HighPingDetector disconnects them above
inline float pingDetectionPeriod = 8, pingDetectionInterval = 1;  // one sample each interval; the samples of a period decide
inline float BattleRoomLifetime = 1;                              // minutes in which others may join
inline float ProlongTimeAddition = 180;                           // what each prolongation adds
inline float ProlongTimeShow = 0;                                 // the offer to prolong appears when this much time is left
inline bool IsProlongTimeEnabled = false;
inline float GoldRushMinTime = 30;  // whoever takes the gold rush's pot has at least this long to defend it
inline bool IsGoldRushEnabled = false;
inline int hastenPrice = 1;                // gold for an earlier respawn
inline float shellHitSyncInterval = 0.3f;  // how often the hits of shells that fly are sent
inline float critDamageRatio = GameManagerConstants::CRIT_DAMAGE_RATIO, normDamageRatio = GameManagerConstants::NORM_DAMAGE_RATIO;
inline bool isReconnectEnabled = true;
inline float reconnectTimeout = 45;  // how long players who lost the connection can return, and their places are kept
inline bool isConsumableEnabled = true;
inline bool divideMobilePlayers = false;        // phones have battles of their own
inline float speedRatio = 0;                    // the catalogue's speed that equals one metre a second; 0: each kind of vehicle has its own
inline float odometerRatio = 0;                 // how far the odometer advances in a metre; 0: likewise
inline bool AllowBackgroundConnection = false;  // otherwise a battle ends when its player switches to another application

int MaxPing();  // `maxMasterPing` while this player is the master, otherwise `maxPing`

// These can't be configured.
inline constexpr float tankIndicatorUsedConsumableShowingTime = 2;
inline constexpr int battleChatPanelItemsMaxCount = 3;
inline constexpr float battleChatPanelItemLiveTime = 10, battleChatMessageSendInterval = 15;
// The share of the usual points and silver that a vehicle brings to its owner's clanmates.
inline constexpr float ClanmateScoreBonusRatio = 0.5f, ClanmateSilverBonusRatio = 0.5f;

void ReadBattleOptions(const JsonPrefs& options);
}
