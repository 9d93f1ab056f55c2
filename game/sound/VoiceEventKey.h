#pragma once

#include "engine/base/Enum.h"

// What a recorded voice can say.
ENUM(VoiceEventKey, SACLOSLaunchRequired, MissileThreat, IRCMLaunchRequired, Crashing, ShellHit, EnemyKilled, PickedUpBonusArmor,
     PickedUpBonusDamage, PickedUpBonusROF, PickedUpBonusFuel, QuestCompleted, PickedUpBonusGold, PickedUpBonusSilver,
     PickedUpBonusExperience, BattleEndTimeouted, GreetingsComander, HelicopterMoveLessonJoystick, HelicopterMoveLessonButtons,
     HelicopterUpDownLessonJoystick, HelicopterUpDownLessonButtons, BonusPickUpLesson, FireLessonJoystick, FireLessonButtons,
     UsingDefenceLessonJoystick, UsingDefenceLessonButtons, KillEnemiesLesson, EnterNameLesson, GoToBattleLesson, VehicleUpgradeLesson,
     BuyCamouflageLesson, BuyNewVehicleLesson, CurrentQuests, MapSelection, NotEnoughFuel, ChatEnter, RateGameRequired, UpdateGameRequired,
     NotEnoughMoney, VehicleShopEnter, VehicleInstall, ModuleShopEnter, PatternShopEnter, AfterBattleStatistic, LeaderBoardWindow,
     ModuleDelivered, DecalShopEnter, ShotRequired, GoodShot, MissedShot, WeaponOverheated, MyTankDestroyed, OffersEnter, PatternConsumed,
     DecalConsumed, TankMoveLessonJoystick, TankMoveLessonButtons, FlightMoveLessonJoystick, FlightMoveLessonButtons, TurretLessonTouch,
     TurretLessonButtons, ThrottleLessonTouch, ThrottleLessonButtons, AircraftMissileLessonTouch, AircraftMissileLessonButtons,
     HelicopterHealthbarLesson, TanksAndFlightHealthbarLesson, FirstAwardLesson, LeaderBoardWindowVIP, ChatMyAttack, ChatMyAffirmative,
     ChatMyHelpMe, ChatMyNotInterfere, ChatMyNegative, ChatMyThanks, ChatOthersAttack, ChatOthersAffirmative, ChatOthersHelpMe,
     ChatOthersNotInterfere, ChatOthersNegative, ChatOthersThanks, MissedShotMachineGun, GoodShotMachineGun)
