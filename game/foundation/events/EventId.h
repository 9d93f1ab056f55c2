#pragma once

#include "engine/base/Enum.h"

// The events that the Dispatcher carries. All events from 200 to 299 have the same class of payload, and so on (see EventInfo.h). Other
// players' games know the numbers, so they never change. The comment beside an event says what its only value means, or names the record
// that its values form. Most records are in BattleEvents.h and HangarEvents.h.
ENUM(EventId,
     // EventInfo_SimpleEvent
     AfterLocalizationLoad = 10, AfterHangarInit = 11, MainTankAppeared = 12, TouchableAreaChanged = 13, LeftRoom = 15,
     ProfileInfoLoadedFromServer = 16, OnLanguageChange = 17, AfterFacebookInitialized = 18, ServerDataReceived = 19,
     AfterWebPlatformDefined = 20, FriendInviteSuccess = 21, TeamScoreChanged = 22, WindowModeChanged = 23, WeeklyAwardsChanged = 24,
     GameModeChanged = 25, MyTankRespawned = 26, VehiclesUpgradesReceived = 27, TroubleDisconnect = 28, PlayerFled = 29,
     ScoresBoxActivated = 30, NickNameChanged = 31, GameProlonged = 32, VKAndroidInitialized = 33, OnExitToHangar = 34,
     SettingsSubmited = 35, ClanChanged = 36, TapjoyContentReceived = 37, AvatarSettingsChanged = 38, ScoresHighlightedItemsReady = 39,
     ResolutionChanged = 40, BankInitialized = 41, VehicleShopFilled = 42, PatternShopFilled = 43, DecalShopFilled = 44,
     SpecialOffersInitialized = 45, GameUpdateRequired = 46, NetRoomCustomPropertiesChanged = 47, ChangeZoomState = 48,
     TankTakeDamageNeedVoice = 49, WentToBattle = 50, GameCenterDisabled = 51, TutorialOrderOverriden = 52, TutorialsInitialized = 53,
     MyVehicleCrashing = 55, BattleGUIIntialized = 57, ShopInfoLoadedFromServer = 59, IRCMLaunched = 61, NetRoomListReceived = 62,
     NetJoinedRoom = 63, BeforeReconnecting = 64, NickNameManuallyChanged = 65, SACLOSLaunched = 66, QualitySettingsChanged = 67,
     ShopManagerItemsLoaded = 68, JoinRoomFailed = 69, MasterDisconnectAnswer = 70, RoomBusyListTrimmed = 71, PlayerLevelChanged = 72,
     BattleQuestUpdated = 73, TeamChange = 74, FriendsScoresHighlightedItemsReady = 75, BattleSettingsSubmited = 76,
     BattleTutorialSkipping = 77, OnReadyToStartWindowsQueue = 78, ProfileServerChoosed = 79,
     RewardedVideoClicked = 80,  // the only one in this group that has an EventInfo_I: RewardedVideoController::State
     DeathAnimationDone = 81, VipAccountPurchased = 82, SoundVolumeChanged = 83,
     // EventInfo_I; if there is no comment beside an event, the number means nothing
     TankJoinedBattle = 100,    // AboutPlayer
     TankRespawned = 101,       // AboutPlayer
     TankOutOfTime = 102,       // AboutPlayer
     PlayerKickout = 103,       // AboutPlayer
     GoldAcquired = 104,        // amount
     SilverAcquired = 105,      // amount
     ExperienceAcquired = 106,  // amount
     VehicleSelected = 107,     // vehicle
     FuelAcquired = 108,        // amount
     TankLeftTheGame = 109,     // AboutPlayer
     TakeYourTeamId = 111,      // team
     FuelUpdated = 112,         // cans
     MaxFuelUpdated = 113,      // cans
     VipTimerUpdated = 114,
     GoldRushPlayerStakes = 115,  // gold
     RevengeDone = 116,           // AboutPlayer: who was destroyed
     TimerTick = 117,
     QualityLevelChanged = 118,       // its number
     MyTankShots = 119,               // AboutWeapon
     DecalSelected = 120,             // decal
     CamouflageBought = 121,          // camouflage
     VehicleBought = 122,             // vehicle
     VehicleInstalled = 123,          // vehicle
     ModuleBought = 124,              // always 0
     NewPlayerConnected = 125,        // AboutPlayer
     PlayerDisconnected = 126,        // AboutPlayer
     VehicleCrashing = 127,           // AboutPlayer
     VoiceRequired = 128,             // VoiceEventKey
     TutorialCompleted = 129,         // Tutorials
     BattleLessonAccomplished = 130,  // BattleLessons
     BattleEnd = 131,                 // EndBattleCause
     QuestCompleted = 132,            // type of quest
     NormalDisconnectNotice = 133,    // AboutPlayer
     PatternSelected = 134,           // camouflage
     WeaponOverheated = 135,          // AboutWeapon
     PatternExpired = 136, DecalExpired = 137,
     ModuleSelected = 138,                   // module
     StartTurretRotation = 139,              // AboutPlayer
     StopTurretRotation = 140,               // AboutPlayer
     WeaponReloaded = 141,                   // AboutWeapon
     BattleLessonStarted = 142,              // BattleLessons
     HangarVehicleGeometryLoaded = 143,      // vehicle
     ConsumableBought = 144,                 // consumable
     FlagSettingsChanged = 145,              // AboutPlayer
     VipConsumableClicked = 146,             // consumable
     DailyBonusTaken = 147,                  // day
     FortuneWheelRolled = 148,               // EntityTypes
     ConsumableKitBought = 149,              // kit
     BattleVehicleMaterialsChanged = 150,    // AboutPlayer
     BattleVehicleMaterialsPooled = 151,     // AboutPlayer
     CachedBattleConsumableDestroyed = 152,  // the number of its NetworkView
     VehicleExploded = 153,                  // AboutPlayer
     // EventInfo_II
     TryingTakeItem = 201,               // BonusRequest
     TankHealthChanged = 202,            // HealthChange
     TankEffectCancelled = 203,          // PlayerAction
     ProfileMoneyChange = 204,           // Money
     TankAvailabilityChanged = 205,      // AvailabilityChange
     StartBurstFire = 206,               // BurstFire
     StopBurstFire = 207,                // BurstFire
     BonusDestroyed = 208,               // DestroyedBonus
     EngineStateChanged = 209,           // EngineChange
     NewLayerInTeamMask = 210,           // BotLayer
     OffLayerInTeamMask = 211,           // BotLayer
     VehicleRotationStateChanged = 212,  // RotationChange
     ConsumableUsed = 213,               // PlayerAction
     TankShotMissed = 214,               // MissedShot
     BattleCamouflageDrawn = 215,        // DrawnBodykit
     BattleStickerDrawn = 216,           // DrawnBodykit
     // EventInfo_IIV
     HelicopterKilled = 300,  // HelicopterKill
     // EventInfo_III
     ItemTaken = 500,            // TakenItem
     StartBurstAimedFire = 502,  // AimedBurst
     StopBurstAimedFire = 503,   // AimedBurst
     TankKilled = 504,           // Kill
     // EventInfo_IIIV
     SecondaryWeaponUsed = 600,  // SecondaryShot
     // EventInfo_S
     ShowNextPage = 700,
     NetDisconnectWithCause = 701,  // cause, for developers
     // EventInfo_B
     NowImMaster = 900,                           // true if this player created the room, false if they follow another master
     VipStatusUpdated = 901,                      // whether the player is a VIP
     OnStatTableChangeVisibility = 902,           // whether it is shown
     MessageBoxChangeVisibility = 904,            // whether it is shown
     IRCMLaunchRequired = 906,                    // whether a flare would help now
     MissileThreat = 907,                         // whether a missile is coming
     SACLOSLaunchRequired = 908,                  // whether a guided missile is ready and has a target
     ZoomStateChanged = 910,                      // whether the camera is zoomed
     HighPingAlarm = 911,                         // whether it is on
     OnNotifierChangeVisibility = 913,            // whether it is shown
     OnBattleSettingsChangeVisibility = 914,      // whether it is shown
     OnBattleChatCommandsChangeVisibility = 915,  // whether it is shown
     // EventInfo_IE: a player, and an effect on their vehicle
     TankEffectApply = 1100, ShellEffect = 1101, TankEffectRequest = 1102,
     // EventInfo_IB
     SACLOSAimed = 1200,        // LockOn
     TargetLockChanged = 1201,  // LockOn
     // EventInfo_BIIII
     ShellStateChanged = 1400,  // ShellFlight
     // EventInfo_U
     FirstRequestToMaster = 1500,                // TankData
     TankTakesDamage = 1501,                     // TakenHit
     BattleChatCommand = 1502,                   // ChatCall
     ChangeElementStateRequest = 1503,           // ChangeElementStateRequestInfo
     TankDamageApplied = 1504,                   // AppliedDamage
     ChangeConsumableInventoryState = 1505,      // InventoryChange
     ConsumableInventoryStateChanged = 1506,     // InventoryChange
     DeadZoneObjectStateChanged = 1507,          // DeadZoneChange
     DiscountStateChanged = 1508,                // DiscountChange
     ShellHit = 1509,                            // TakenHit
     PageChanged = 1510,                         // PageChange
     ModuleReceived = 1511,                      // ReceivedModule
     WatchedRewardedVideoServerResponse = 1512,  // WatchedVideo
     ActionBoxButtonClicked = 1513,              // ActionBoxClick
     // EventInfo_IIB
     TargetAimed = 1700,  // AimedTarget
     // Never sent; passed by code that calls a handler directly.
     Manual = 10002)
