#pragma once

// Rules and prices of battles. Part of GameManager.
struct GameManagerConstants {
    static constexpr const char* LOADING_SCENE_NAME = "LoadingScene";
    static constexpr float MAX_ENTER_ROOM_WAITING = 6;  // seconds
    // Prices in gold of a bonus for the next life and of more time in the battle. Each purchase multiplies the next price by
    // the ratio below.
    static constexpr int BONUS_START_PRICE = 1, PROLONG_START_PRICE = 4;
    static constexpr float BONUS_PRICE_INCREASE_RATIO = 2, PROLONG_PRICE_INCREASE_RATIO = 2;
    static constexpr float NEWBIE_DAMAGE_RATIO = 2;  // newcomers deal twice the damage, and take half
    // A hit's damage is multiplied by one of these, on a weak spot or elsewhere, and then by a random number between the bounds.
    static constexpr float CRIT_DAMAGE_RATIO = 1.31f, NORM_DAMAGE_RATIO = 0.71f;
    static constexpr float RANDOM_DAMAGE_RATIO_LOWER_BOUND = 0.9f, RANDOM_DAMAGE_RATIO_UPPER_BOUND = 1.1f;
};
