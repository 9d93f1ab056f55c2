#pragma once

#include "engine/base/Enum.h"

// The events that the Dispatcher carries. All events from 200 to 299 have the same class of payload, and so on (see EventInfo.h). Other
// players' games know the numbers, so they never change. The comment beside an event says what its only value means, or names the record
// that its values form. Most records are in BattleEvents.h and HangarEvents.h. Nothing sends some of these events yet.
ENUM(EventId,
     // EventInfo_SimpleEvent
     AfterLocalizationLoad = 10,        // the hangar begins to start; its texts have been loaded long before
     AfterHangarInit = 11,              // its menu responds
     MainTankAppeared = 12,             // the player's vehicle enters the battle, also after a reconnection; respawns send MyTankRespawned
     TouchableAreaChanged = 13,         // the area of the hangar in which a touch turns the camera
     LeftRoom = 15,                     // by this player, also through a lost connection
     ProfileInfoLoadedFromServer = 16,  // something in the profile has changed; only sent in the hangar
     OnLanguageChange = 17, AfterFacebookInitialized = 18, ServerDataReceived = 19,
     AfterWebPlatformDefined = 20,  // the login to a social network is settled, so the start goes on
     FriendInviteSuccess = 21,      // the fuel for an invitation has been credited
     TeamScoreChanged = 22, WindowModeChanged = 23, WeeklyAwardsChanged = 24, GameModeChanged = 25, MyTankRespawned = 26,
     VehiclesUpgradesReceived = 27,
     TroubleDisconnect = 28,  // the connection to the battle is lost for good
     PlayerFled = 29,         // the player leaves before the battle has ended
     ScoresBoxActivated = 30, NickNameChanged = 31, GameProlonged = 32, VKAndroidInitialized = 33, OnExitToHangar = 34,
     SettingsSubmited = 35,  // on the hangar's page; BattleSettingsSubmited: in battle
     ClanChanged = 36, TapjoyContentReceived = 37, AvatarSettingsChanged = 38, ScoresHighlightedItemsReady = 39, ResolutionChanged = 40,
     BankInitialized = 41, VehicleShopFilled = 42, PatternShopFilled = 43, DecalShopFilled = 44, SpecialOffersInitialized = 45,
     GameUpdateRequired = 46, NetRoomCustomPropertiesChanged = 47,
     ChangeZoomState = 48,  // a request to zoom in or out; ZoomStateChanged reports the result
     TankTakeDamageNeedVoice = 49, WentToBattle = 50, GameCenterDisabled = 51, TutorialOrderOverriden = 52, TutorialsInitialized = 53,
     MyVehicleCrashing = 55, BattleGUIIntialized = 57, ShopInfoLoadedFromServer = 59, IRCMLaunched = 61, NetRoomListReceived = 62,
     NetJoinedRoom = 63, BeforeReconnecting = 64,
     NickNameManuallyChanged = 65,  // a new player has chosen a name or put that off; NickNameChanged also comes with each profile
     SACLOSLaunched = 66,
     QualitySettingsChanged = 67,  // sent even if the level is the same, unlike QualityLevelChanged
     ShopManagerItemsLoaded = 68, JoinRoomFailed = 69,
     MasterDisconnectAnswer = 70,  // the reply to NormalDisconnectNotice
     RoomBusyListTrimmed = 71,     // places that were kept for disconnected players are free again
     PlayerLevelChanged = 72, BattleQuestUpdated = 73, TeamChange = 74, FriendsScoresHighlightedItemsReady = 75,
     BattleSettingsSubmited = 76, BattleTutorialSkipping = 77,
     OnReadyToStartWindowsQueue = 78,  // from now on, pages of the hangar may open by themselves
     ProfileServerChoosed = 79,
     RewardedVideoClicked = 80,  // the only one in this group that has an EventInfo_I: RewardedVideoController::State
     DeathAnimationDone = 81, VipAccountPurchased = 82, SoundVolumeChanged = 83,
     GoldRushChanged = 86,    // its pot, its leader, or whether they win it
     StatisticsChanged = 87,  // what the table of players shows
     BattleLeft = 88,         // the player's battle has ended and they have left its room, so the results are final
     // EventInfo_I; if there is no comment beside an event, the number means nothing
     TankJoinedBattle = 100,    // AboutPlayer: whose vehicle has been created here
     TankRespawned = 101,       // AboutPlayer
     TankOutOfTime = 102,       // AboutPlayer: whose battle is over
     PlayerKickout = 103,       // AboutPlayer: who was inactive for too long
     GoldAcquired = 104,        // amount
     SilverAcquired = 105,      // amount
     ExperienceAcquired = 106,  // amount
     VehicleSelected = 107,     // vehicle in view
     FuelAcquired = 108,        // amount
     TankLeftTheGame = 109,     // AboutPlayer: whose vehicle has been removed
     TakeYourTeamId = 111,      // team
     FuelUpdated = 112,         // cans
     MaxFuelUpdated = 113,      // cans
     VipTimerUpdated = 114,
     GoldRushPlayerStakes = 115,  // gold
     RevengeDone = 116,           // AboutPlayer: who was destroyed
     TimerTick = 117,
     QualityLevelChanged = 118,       // its number
     MyTankShots = 119,               // AboutWeapon
     DecalSelected = 120,             // decal in view
     CamouflageBought = 121,          // camouflage
     VehicleBought = 122,             // vehicle
     VehicleInstalled = 123,          // vehicle that the player now takes into battle
     ModuleBought = 124,              // always 0
     NewPlayerConnected = 125,        // AboutPlayer: who has joined the room, still without a vehicle
     PlayerDisconnected = 126,        // AboutPlayer: who has left the room
     VehicleCrashing = 127,           // AboutPlayer
     VoiceRequired = 128,             // VoiceEventKey
     TutorialCompleted = 129,         // Tutorials
     BattleLessonAccomplished = 130,  // BattleLessons
     BattleEnd = 131,                 // EndBattleCause: why it is over for the local player
     QuestCompleted = 132,            // type of quest
     NormalDisconnectNotice = 133,    // AboutPlayer: who leaves on purpose, so no place is kept for them
     PatternSelected = 134,           // camouflage in view
     WeaponOverheated = 135,          // AboutWeapon
     PatternExpired = 136, DecalExpired = 137,
     ModuleSelected = 138,                   // module in view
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
     VehicleExploded = 153,                  // AboutPlayer: who leaves the battle
     KillCounted = 156,                      // AboutPlayer: whom the local player has destroyed, if that counts
     SideChanged = 157,                      // AboutPlayer: who has turned out to be a clanmate, and so a friend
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
     ShowNextPage = 700,            // the hangar's page to open
     NetDisconnectWithCause = 701,  // cause, for developers
     // EventInfo_B
     NowImMaster = 900,                           // true if this player created the room, false if they have taken over from another master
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
     OutOfMapWarning = 916,                       // whether the player is flying out of the map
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
