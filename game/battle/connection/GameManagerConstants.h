#pragma once

// Rules and prices of battles. Part of GameManager.
struct GameManagerConstants {
    static constexpr const char* LOADING_SCENE_NAME = "LoadingScene";
    static constexpr float MAX_ENTER_ROOM_WAITING = 6;  // seconds
    // Gold for a bonus to begin the next life with, and for more time in the battle. Each costs so many times as much as the last one.
    static constexpr int BONUS_START_PRICE = 1, PROLONG_START_PRICE = 4;
    static constexpr float BONUS_PRICE_INCREASE_RATIO = 2, PROLONG_PRICE_INCREASE_RATIO = 2;
    static constexpr float NEWBIE_DAMAGE_RATIO = 2;  // beginners do twice the damage, and take half of it
    // What each hit's damage is multiplied by, on a weak spot and elsewhere; and then by something between the bounds.
    static constexpr float CRIT_DAMAGE_RATIO = 1.31f, NORM_DAMAGE_RATIO = 0.71f;
    static constexpr float RANDOM_DAMAGE_RATIO_LOWER_BOUND = 0.9f, RANDOM_DAMAGE_RATIO_UPPER_BOUND = 1.1f;
    // A beginner has fought fewer battles than this, and drives this vehicle.
    static constexpr int NEWBIE_BATTLES_AMOUNT = 5, NEWBIE_VEHICLE_ID = 1;
};
