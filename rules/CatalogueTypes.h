#pragma once

#include "engine/base/Enum.h"

// Names that the catalogues may use. The game server refuses all others, and sends these to the games.

// The values of a vehicle that its modules improve. RoF is the gun's rate of fire in shots a minute, and IRCMRoF that of the flares. Speed
// divided by VehicleController::SpeedRatio() is in metres a second. `Count` is spare, and isn't the number of the values.
ENUM(VehicleParameter, None, Armor, Damage, Speed, RoF, Count, RocketDamage, IRCMRoF)

// Who is affected by a consumable. None: its user.
ENUM(ConsumableTargetType, None, Friend, Enemy)
// What the effects of a consumable change, and how. Fixed: they replace the value.
ENUM(ParameterType, None, Armor, MaxArmor, Attack, Speed, RoF, Regeneration, RocketAttack, IRCMRoF, TakenDamageRatio, Shield)
ENUM(ModifierType, Sum, Product, Fixed)
// The power of a battle item may depend on a value of its owner or its target. None: it depends on neither.
ENUM(DamageCalcContext, None, Owner, Target)
ENUM(PowerParameterType, None, Armor, Count, Damage, RoF, Speed, RocketDamage, IRCMRoF, Magazine, ReloadTime)

// What is sold for real money.
ENUM(ProductType, Silver, Gold, Vip, Kit)

namespace Bravik {
// Kinds of reward. `cam` is a camouflage.
ENUM(EntityTypes, money, consumable, cam, decal, vip, consumableKit)
// The colour behind a reward.
ENUM(BgType, none, silver, gold, green, red)
}
