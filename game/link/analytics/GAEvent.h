#pragma once

#include "engine/base/Enum.h"

namespace ProfileInfo {
enum class PriceCurrency;
}

// The vocabulary of analytics events. The reports use these names, so renaming one starts a new row there.
namespace GAEvent {
ENUM(Category, NicknameChanging, FuelBuying, VehicleBuying, ModuleBuying, ModuleDeliveryBuying, LevelUp, CamouflageBuying, StickerBuying,
     VIPAccountBuying, FacebookIntegration, JoinBattle, LeaveBattle, PickedUpBonus, RespawnHastenBuying, RespawnBonusBuying,
     GameProlongationBuying, SilverEarnedInBattle, GoldEarnedInBattle, ExperienceEarnedInBattle, Quest, SpecialOffer, Advertisement,
     Tutorials, BattleLessons, NetDisconnect, ChooseServer, RewardedVideo, ConsumableUsage, ConsumableBuying, VIPConsumableClicked,
     VIPAccountBoughtAfterVIPConsumableClicked, DailyBonus, FortuneWheel, ConsumableKitBuying)

ENUM(Action, ClosedWindow, Bought, NotEnoughMoney, Cancelled, Succeed, Failed, GotViaFacebookInvitation, GotViaMoimirInvitation,
     GotViaOdnoklassnikiInvitation, GotViaVKAndroidInvitation, GotViaVKWebGLInvitation, GotViaVKiOSInvitation, Completed,
     LeftBattleManually, LeftBattleInactive, LeftBattleTimeouted, LeftBattleDisconnected, LeftBattlePaused, LeftBattleForSecondEnter,
     LeftBattleCompletedTutorial, LeftBattleUnknownCause, Finished, Skipped, Displayed, Clicked, Taken, Rolled)

ENUM(Label, Accepted, Rejected, ForReward, Default, PlayerLevel)

// What an event is about: "Vehicle ID 12". A sticker is a decal. From0To1 and the like are ranges of amounts.
ENUM(Subject, VehicleID, ModuleType, CamouflageID, StickerID, VIPOfferID, MapName, Quest, Tutorial, BattleLesson, PlayerLevel, GoldAmount,
     SilverAmount, ExperienceAmount, BonusType, From0To1, From2To5, From6To10, From11To25, MoreThan25, From0To1000, From1001To2000,
     From2001To3000, From3001To4000, MoreThan4000, FreeVehicle, VideoAds, Chartboost, Bravik, NetDisconnectCause, GameMode, Region, State,
     ConsumableID, Day, Reward, KitID, QualityLevel)

namespace Converter {
Subject ToQuantitySubject(int amount, ProfileInfo::PriceCurrency currency);  // throws std::out_of_range for an unknown currency
}
}

ENUM(GAScreens, Battle)
