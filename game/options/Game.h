#pragma once

#include "engine/base/Enum.h"

// The editions of the game, one bit each; two more bits for builds for other stores; and combinations of them. Aircrafts are only the
// warplanes: `flying` has everything that flies.
ENUM(Game, Undefined = 0, Drovane = 1, Yselle = 2, Nortage = 4, Kestrane = 8, Quillon = 16, Pemzik = 256, Orvalis = 4096, Zentrik = 65536,
     Halvren = 1048576, Morkane = 16777216,                                                                                     // editions
     AmazonBuild = 131072, XiaomiBuild = 262144,                                                                                // stores
     DrovaneAmazon = 131073, QuillonAmazon = 131088, PemzikAmazon = 131328, OrvalisAmazon = 135168, HalvrenAmazon = 1179648,    // both
     ZentrikAmazon = 196608, MorkaneAmazon = 16908288, YselleAmazon = 131074, NortageAmazon = 131076, KestraneAmazon = 131080,  // both
     YselleXiaomi = 262146,                                                                                                     // both
     Tanks = 275, Cars = 65540, Aircrafts = 1048584, All = 17895711)

// Further kinds of editions, beside Tanks, Cars and Aircrafts.
inline constexpr Game spaceships = Game::Orvalis, helicopters = Game::Morkane;
inline constexpr Game flying = Game::Aircrafts | spaceships | helicopters;
inline constexpr Game withMissiles = Game::Zentrik | Game::Aircrafts | helicopters;  // guided ones; a car's rocket is one, too

// Builds for other stores than Google Play, which have no game service. None of the ten editions is linked as one.
inline constexpr Game otherStores = Game::AmazonBuild | Game::XiaomiBuild;
