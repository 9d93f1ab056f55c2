#pragma once

#include "engine/math/Vec.h"

enum class Game;
enum class Interface;

enum class HasBots { Never, InTutorial, Always };
enum class Decals { AreLoaded, HaveKits, HaveNames };  // BodykitController draws each kind in its own way

// What an edition has of its own, besides its content. The table is in GameDataEditions.cpp. Nothing has a default: a new edition only
// compiles once all of it is decided.
struct Edition {
    Game game;
    Interface interface;
    const char* shortName;    // "DV", part of template and scene names
    const char* vehicleType;  // "tank", part of the names of bots' objects
    const char* controls;     // the category of the input map that has its keys

    // Names in which {0}, {1} and {2} are replaced.
    struct Templates {
        const char* vehicle;  // {0} is its id, {1} its name. If empty, names are like "03_DV_battle"
        const char* prefix;   // of shells and bonuses
    } templates;
    struct Pictures {
        const char *coins, *levelAward;  // beside a price, and for a new level; {0} is "gold" or "silver"
        const char* part;                // in the armoury; {0} is its kind, {1} its tier, {2} its kind in lower case
    } pictures;
    struct Models {
        Decals decals;
        bool areCentred;           // their origin is the centre of the hull
        bool haveQualityVariants;  // of their materials and the scenery's, found by name
    } models;
    const char* achievementPost;  // the key of the text that the player's friends read; {0} is the achievement

    struct Battle {
        HasBots bots;
        float tankSpeedRatio;  // a TankController's speed in the catalogue, divided by this, is its MaxSpeed; 0 in editions without one
        float hearing;         // metres; sounds farther from the camera aren't played
        // Metres above a destroyed vehicle at which its bonus appears. Where nobody flies, the bonus then settles on the ground, even from
        // a little below it.
        float dropHeight;
        int mileageRatio;  // faster vehicles have to go farther for an achievement, by this factor
    } battle;

    // In the catalogue. 0: none.
    struct Ids {
        int learnersVehicle, learnersCamouflage;  // in the battle tutorial
        int halloweenCamouflage, victoryDayDecal;
    } ids;

    struct Money {
        Colour gold, silver;  // for writing amounts of them; {} is white
    } money;
    struct Looks {
        bool isOwnScoreWhite;         // in the leaderboards
        bool doChatFramesMatchNames;  // the frames of avatar and level have the colour of the sender's name
        bool hasRussianTutor;         // whoever plays in Russian has a tutor of their own
        float weekAwardRegionHeight;  // of the region's line in the window of the week's award, in interface units
    } looks;

    static const Edition& Current();
};
