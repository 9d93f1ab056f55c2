#pragma once

#include "engine/data/Enum.h"

// What is told over the Dispatcher. The hundreds of a number tell which payload travels with it to other players (see
// EventInfo.h); the numbers are known to them, so they never change. Beside an event stands what it tells, in the order of its
// payload; BattleEvents.h reads those of a battle by name.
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
     RewardedVideoClicked = 80,  // the only one with an EventInfo_I: RewardedVideoController::State
     DeathAnimationDone = 81, VipAccountPurchased = 82, SoundVolumeChanged = 83,
     // EventInfo_I
     TankJoinedBattle = 100,    // player
     TankRespawned = 101,       // player
     TankOutOfTime = 102,       // player
     PlayerKickout = 103,       // player
     GoldAcquired = 104,        // amount
     SilverAcquired = 105,      // amount
     ExperienceAcquired = 106,  // amount
     VehicleSelected = 107,     // vehicle
     FuelAcquired = 108,        // amount
     TankLeftTheGame = 109,     // player
     TakeYourTeamId = 111,      // team
     FuelUpdated = 112,         // cans
     MaxFuelUpdated = 113,      // cans
     VipTimerUpdated = 114,
     GoldRushPlayerStakes = 115,  // gold
     RevengeDone = 116,           // player who was destroyed
     TimerTick = 117,
     QualityLevelChanged = 118,       // its number
     MyTankShots = 119,               // ShellType
     DecalSelected = 120,             // decal
     CamouflageBought = 121,          // camouflage
     VehicleBought = 122,             // vehicle
     VehicleInstalled = 123,          // vehicle
     ModuleBought = 124,              // 0
     NewPlayerConnected = 125,        // player
     PlayerDisconnected = 126,        // player
     VehicleCrashing = 127,           // player
     VoiceRequired = 128,             // VoiceEventKey
     TutorialCompleted = 129,         // Tutorials
     BattleLessonAccomplished = 130,  // BattleLessons
     BattleEnd = 131,                 // EndBattleCause
     QuestCompleted = 132,            // type of quest
     NormalDisconnectNotice = 133,    // player
     PatternSelected = 134,           // camouflage
     WeaponOverheated = 135,          // ShellType
     PatternExpired = 136, DecalExpired = 137,
     ModuleSelected = 138,                   // module
     StartTurretRotation = 139,              // player
     StopTurretRotation = 140,               // player
     WeaponReloaded = 141,                   // ShellType
     BattleLessonStarted = 142,              // BattleLessons
     HangarVehicleGeometryLoaded = 143,      // vehicle
     ConsumableBought = 144,                 // consumable
     FlagSettingsChanged = 145,              // player
     VipConsumableClicked = 146,             // consumable
     DailyBonusTaken = 147,                  // day
     FortuneWheelRolled = 148,               // EntityTypes
     ConsumableKitBought = 149,              // kit
     BattleVehicleMaterialsChanged = 150,    // player
     BattleVehicleMaterialsPooled = 151,     // player
     CachedBattleConsumableDestroyed = 152,  // its view
     VehicleExploded = 153,                  // player
     // EventInfo_II
     TryingTakeItem = 201,               // bonus, player
     TankHealthChanged = 202,            // player, armour
     TankEffectCancelled = 203,          // player, effect
     ProfileMoneyChange = 204,           // gold, silver
     TankAvailabilityChanged = 205,      // player, whether in play
     StartBurstFire = 206,               // player, ShellType
     StopBurstFire = 207,                // player, ShellType
     BonusDestroyed = 208,               // BonusType, bonus
     EngineStateChanged = 209,           // player, EngineState
     NewLayerInTeamMask = 210,           // team, layer
     OffLayerInTeamMask = 211,           // team, layer
     VehicleRotationStateChanged = 212,  // player, VehicleRotationState
     ConsumableUsed = 213,               // player, consumable
     TankShotMissed = 214,               // player, ShellType
     BattleCamouflageDrawn = 215,        // player, camouflage
     BattleStickerDrawn = 216,           // player, decal
     // EventInfo_IIV
     HelicopterKilled = 300,  // victim, attacker, place
     // EventInfo_III
     ItemTaken = 500,            // BonusType, amount, player
     StartBurstAimedFire = 502,  // player, ShellType, target
     StopBurstAimedFire = 503,   // player, ShellType, target
     TankKilled = 504,           // victim, attacker, ShellType
     // EventInfo_IIIV
     SecondaryWeaponUsed = 600,  // player, ShellType, target, point on it
     // EventInfo_S
     ShowNextPage = 700,
     NetDisconnectWithCause = 701,  // cause, for developers
     // EventInfo_B
     NowImMaster = 900,                           // whether he has made the room
     VipStatusUpdated = 901,                      // whether he is one
     OnStatTableChangeVisibility = 902,           // whether it is shown
     MessageBoxChangeVisibility = 904,            // whether it is shown
     IRCMLaunchRequired = 906,                    // whether now is the time for it
     MissileThreat = 907,                         // whether one comes
     SACLOSLaunchRequired = 908,                  // whether now is the time for it
     ZoomStateChanged = 910,                      // whether the camera is zoomed
     HighPingAlarm = 911,                         // whether it is on
     OnNotifierChangeVisibility = 913,            // whether it is shown
     OnBattleSettingsChangeVisibility = 914,      // whether it is shown
     OnBattleChatCommandsChangeVisibility = 915,  // whether it is shown
     // EventInfo_IE
     TankEffectApply = 1100,    // player, effect
     ShellEffect = 1101,        // player, effect
     TankEffectRequest = 1102,  // player, effect
     // EventInfo_IB
     SACLOSAimed = 1200,        // player, whether locked on
     TargetLockChanged = 1201,  // target, whether locked on
     // EventInfo_BIIII
     ShellStateChanged = 1400,  // whether it flies, target, player, ShellType, shell
     // EventInfo_U
     FirstRequestToMaster = 1500,                // TankData
     TankTakesDamage = 1501,                     // TakenHit
     BattleChatCommand = 1502,                   // player, BattleChatCommands::Id
     ChangeElementStateRequest = 1503,           // ChangeElementStateRequestInfo
     TankDamageApplied = 1504,                   // AppliedDamage
     ChangeConsumableInventoryState = 1505,      // consumable, whether it is taken along, slot
     ConsumableInventoryStateChanged = 1506,     // consumable, whether it is taken along, slot
     DeadZoneObjectStateChanged = 1507,          // IDeadZone, whether it is shown
     DiscountStateChanged = 1508,                // EntityTypes, id, whether it is on
     ShellHit = 1509,                            // TakenHit
     PageChanged = 1510,                         // name of the last, of this one
     ModuleReceived = 1511,                      // vehicle, ModuleType
     WatchedRewardedVideoServerResponse = 1512,  // RewardedVideoController::State
     ActionBoxButtonClicked = 1513,              // ActionBoxClick
     // EventInfo_IIB
     TargetAimed = 1700,  // player, target, whether in sight
     // Never sent: whoever calls a handler directly passes it.
     Manual = 10002)
