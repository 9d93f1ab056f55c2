#pragma once

#include "engine/base/Enum.h"

// The events that the Dispatcher carries. All events from 200 to 299 have the same class of payload, and so on (see EventInfo.h). Other
// players' games know the numbers, so they never change. What an event carries is said by the record that names it, or by the comment
// beside it. Most records are in BattleEvents.h and HangarEvents.h.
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
     ScoresBoxActivated = 30, NickNameChanged = 31, GameProlonged = 32, OnExitToHangar = 34,
     SettingsSubmited = 35,  // on the hangar's page; BattleSettingsSubmited: in battle
     ClanChanged = 36, ScoresHighlightedItemsReady = 39, ResolutionChanged = 40, BankInitialized = 41, VehicleShopFilled = 42,
     PatternShopFilled = 43, DecalShopFilled = 44, GameUpdateRequired = 46, NetRoomCustomPropertiesChanged = 47,
     ChangeZoomState = 48,  // a request to zoom in or out; ZoomStateChanged reports the result
     TankTakeDamageNeedVoice = 49, WentToBattle = 50, GameCenterDisabled = 51, TutorialsInitialized = 53, BattleGUIIntialized = 57,
     ShopInfoLoadedFromServer = 59, IRCMLaunched = 61, NetRoomListReceived = 62, NetJoinedRoom = 63, BeforeReconnecting = 64,
     NickNameManuallyChanged = 65,  // a new player has chosen a name or put that off; NickNameChanged also comes with each profile
     SACLOSLaunched = 66,
     QualitySettingsChanged = 67,  // sent even if the level is the same, unlike QualityLevelChanged
     JoinRoomFailed = 69,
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
     // EventInfo_I; if an event has neither a record nor a comment, the number means nothing
     TankJoinedBattle = 100,  // the player's vehicle has been created here
     TankRespawned = 101,
     TankOutOfTime = 102,         // the player's battle is over
     PlayerKickout = 103,         // the player was inactive for too long
     GoldAcquired = 104,          // amount
     SilverAcquired = 105,        // amount
     ExperienceAcquired = 106,    // amount
     VehicleSelected = 107,       // vehicle in view
     FuelAcquired = 108,          // amount
     TankLeftTheGame = 109,       // the player's vehicle has been removed
     TakeYourTeamId = 111,        // team
     FuelUpdated = 112,           // cans
     MaxFuelUpdated = 113,        // cans
     GoldRushPlayerStakes = 115,  // gold
     RevengeDone = 116,           // the player who was destroyed
     TimerTick = 117,
     QualityLevelChanged = 118,  // its number
     MyTankShots = 119,
     DecalSelected = 120,       // decal in view
     CamouflageBought = 121,    // camouflage
     VehicleBought = 122,       // vehicle
     VehicleInstalled = 123,    // vehicle that the player now takes into battle
     ModuleBought = 124,        // always 0
     NewPlayerConnected = 125,  // the player has joined the room, still without a vehicle
     PlayerDisconnected = 126,  // the player has left the room
     VehicleCrashing = 127,
     VoiceRequired = 128,             // VoiceEventKey
     TutorialCompleted = 129,         // Tutorials
     BattleLessonAccomplished = 130,  // BattleLessons
     BattleEnd = 131,                 // EndBattleCause: why it is over for the local player
     QuestCompleted = 132,            // type of quest
     NormalDisconnectNotice = 133,    // the player leaves on purpose, so no place is kept for them
     PatternSelected = 134,           // camouflage in view
     WeaponOverheated = 135, PatternExpired = 136, DecalExpired = 137,
     ModuleSelected = 138,  // module in view
     StartTurretRotation = 139, StopTurretRotation = 140, WeaponReloaded = 141,
     BattleLessonStarted = 142,          // BattleLessons
     HangarVehicleGeometryLoaded = 143,  // vehicle
     ConsumableBought = 144,             // consumable
     FlagSettingsChanged = 145,
     VipConsumableClicked = 146,  // consumable
     DailyBonusTaken = 147,       // day
     FortuneWheelRolled = 148,    // EntityTypes
     ConsumableKitBought = 149,   // kit
     BattleVehicleMaterialsChanged = 150, BattleVehicleMaterialsPooled = 151,
     CachedBattleConsumableDestroyed = 152,  // the number of its NetworkView
     VehicleExploded = 153,                  // the player leaves the battle
     KillCounted = 156,                      // the local player has destroyed this one, and that counts
     SideChanged = 157,                      // the player has turned out to be a clanmate, and so a friend
     // EventInfo_II
     TryingTakeItem = 201, TankHealthChanged = 202, TankEffectCancelled = 203, ProfileMoneyChange = 204, TankAvailabilityChanged = 205,
     StopBurstFire = 207, BonusDestroyed = 208, EngineStateChanged = 209, NewLayerInTeamMask = 210, OffLayerInTeamMask = 211,
     VehicleRotationStateChanged = 212, ConsumableUsed = 213, TankShotMissed = 214, BattleCamouflageDrawn = 215, BattleStickerDrawn = 216,
     // EventInfo_IIV
     HelicopterKilled = 300,
     // EventInfo_III
     ItemTaken = 500, StartBurstAimedFire = 502, StopBurstAimedFire = 503, TankKilled = 504,
     // EventInfo_IIIV
     SecondaryWeaponUsed = 600,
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
     TankEffectApply = 1100, TankEffectRequest = 1102,
     // EventInfo_IB
     SACLOSAimed = 1200, TargetLockChanged = 1201,
     // EventInfo_BIIII
     ShellStateChanged = 1400,
     // EventInfo_U
     FirstRequestToMaster = 1500,  // TankData
     TankTakesDamage = 1501, BattleChatCommand = 1502,
     ChangeElementStateRequest = 1503,  // ChangeElementStateRequestInfo
     TankDamageApplied = 1504, ChangeConsumableInventoryState = 1505, ConsumableInventoryStateChanged = 1506,
     DeadZoneObjectStateChanged = 1507, DiscountStateChanged = 1508, ShellHit = 1509, PageChanged = 1510, ModuleReceived = 1511,
     WatchedRewardedVideoServerResponse = 1512, ActionBoxButtonClicked = 1513,
     // EventInfo_IIB
     TargetAimed = 1700,
     // Spare: nothing sends these. Manual is for code that calls a handler directly.
     VKAndroidInitialized = 33, TapjoyContentReceived = 37, AvatarSettingsChanged = 38, SpecialOffersInitialized = 45,
     TutorialOrderOverriden = 52, MyVehicleCrashing = 55, ShopManagerItemsLoaded = 68, VipTimerUpdated = 114, StartBurstFire = 206,
     ShellEffect = 1101, Manual = 10002)
