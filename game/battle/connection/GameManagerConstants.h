#pragma once

// Rules and prices of battles. Part of GameManager.
struct GameManagerConstants {
    static constexpr const char* LOADING_SCENE_NAME = "LoadingScene";
    // Seconds that a player waits for a room that somebody else is just opening, and then in the room for the master to assign a team.
    static constexpr float MAX_ENTER_ROOM_WAITING = 6;
    // Prices in gold of a bonus for the next life and of more time in the battle. Each purchase multiplies the next price by
    // the ratio below.
    static constexpr int BONUS_START_PRICE = 1, PROLONG_START_PRICE = 4;
    static constexpr float BONUS_PRICE_INCREASE_RATIO = 2, PROLONG_PRICE_INCREASE_RATIO = 2;
    static constexpr float NEWBIE_DAMAGE_RATIO = 2;  // newcomers deal twice the damage, and take half
    // The damage of a hit is multiplied by the first ratio on a weak spot and by the second elsewhere. These are only defaults: the game
    // server's options can replace both. On a flying vehicle, the second ratio always applies.
    static constexpr float CRIT_DAMAGE_RATIO = 1.31f, NORM_DAMAGE_RATIO = 0.71f;
    // The damage of a hit on a ground vehicle is also multiplied by a random number between these bounds.
    static constexpr float RANDOM_DAMAGE_RATIO_LOWER_BOUND = 0.9f, RANDOM_DAMAGE_RATIO_UPPER_BOUND = 1.1f;
};
