#pragma once

#include "engine/data/Enum.h"

// What is told over the Dispatcher. The hundreds of a number tell which payload travels with it to other players (see
// EventInfo.h); the numbers are known to them, so they never change.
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
     BattleTutorialSkipping = 77, OnReadyToStartWindowsQueue = 78, ProfileServerChoosed = 79, RewardedVideoClicked = 80,
     DeathAnimationDone = 81, VipAccountPurchased = 82, SoundVolumeChanged = 83,
     // EventInfo_I
     TankJoinedBattle = 100, TankRespawned = 101, TankOutOfTime = 102, PlayerKickout = 103, GoldAcquired = 104, SilverAcquired = 105,
     ExperienceAcquired = 106, VehicleSelected = 107, FuelAcquired = 108, TankLeftTheGame = 109, TakeYourTeamId = 111, FuelUpdated = 112,
     MaxFuelUpdated = 113, VipTimerUpdated = 114, GoldRushPlayerStakes = 115, RevengeDone = 116, TimerTick = 117, QualityLevelChanged = 118,
     MyTankShots = 119, DecalSelected = 120, CamouflageBought = 121, VehicleBought = 122, VehicleInstalled = 123, ModuleBought = 124,
     NewPlayerConnected = 125, PlayerDisconnected = 126, VehicleCrashing = 127, VoiceRequired = 128, TutorialCompleted = 129,
     BattleLessonAccomplished = 130, BattleEnd = 131, QuestCompleted = 132, NormalDisconnectNotice = 133, PatternSelected = 134,
     WeaponOverheated = 135, PatternExpired = 136, DecalExpired = 137, ModuleSelected = 138, StartTurretRotation = 139,
     StopTurretRotation = 140, WeaponReloaded = 141, BattleLessonStarted = 142, HangarVehicleGeometryLoaded = 143, ConsumableBought = 144,
     FlagSettingsChanged = 145, VipConsumableClicked = 146, DailyBonusTaken = 147, FortuneWheelRolled = 148, ConsumableKitBought = 149,
     BattleVehicleMaterialsChanged = 150, BattleVehicleMaterialsPooled = 151, CachedBattleConsumableDestroyed = 152, VehicleExploded = 153,
     // EventInfo_II
     TryingTakeItem = 201, TankHealthChanged = 202, TankEffectCancelled = 203, ProfileMoneyChange = 204, TankAvailabilityChanged = 205,
     StartBurstFire = 206, StopBurstFire = 207, BonusDestroyed = 208, EngineStateChanged = 209, NewLayerInTeamMask = 210,
     OffLayerInTeamMask = 211, VehicleRotationStateChanged = 212, ConsumableUsed = 213, TankShotMissed = 214, BattleCamouflageDrawn = 215,
     BattleStickerDrawn = 216,
     // EventInfo_IIV
     HelicopterKilled = 300,
     // EventInfo_III
     ItemTaken = 500, StartBurstAimedFire = 502, StopBurstAimedFire = 503, TankKilled = 504,
     // EventInfo_IIIV
     SecondaryWeaponUsed = 600,
     // EventInfo_S
     ShowNextPage = 700, NetDisconnectWithCause = 701,
     // EventInfo_B
     NowImMaster = 900, VipStatusUpdated = 901, OnStatTableChangeVisibility = 902, MessageBoxChangeVisibility = 904,
     IRCMLaunchRequired = 906, MissileThreat = 907, SACLOSLaunchRequired = 908, ZoomStateChanged = 910, HighPingAlarm = 911,
     OnNotifierChangeVisibility = 913, OnBattleSettingsChangeVisibility = 914, OnBattleChatCommandsChangeVisibility = 915,
     // EventInfo_IE
     TankEffectApply = 1100, ShellEffect = 1101, TankEffectRequest = 1102,
     // EventInfo_IB
     SACLOSAimed = 1200, TargetLockChanged = 1201,
     // EventInfo_BIIII
     ShellStateChanged = 1400,
     // EventInfo_U
     FirstRequestToMaster = 1500, TankTakesDamage = 1501, BattleChatCommand = 1502, ChangeElementStateRequest = 1503,
     TankDamageApplied = 1504, ChangeConsumableInventoryState = 1505, ConsumableInventoryStateChanged = 1506,
     DeadZoneObjectStateChanged = 1507, DiscountStateChanged = 1508, ShellHit = 1509, PageChanged = 1510, ModuleReceived = 1511,
     WatchedRewardedVideoServerResponse = 1512, ActionBoxButtonClicked = 1513,
     // EventInfo_IIB
     TargetAimed = 1700,
     // Never sent: whoever calls a handler directly passes it.
     Manual = 10002)
