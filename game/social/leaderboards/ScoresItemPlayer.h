/*
 * Adds a flag, an avatar and a state display to the common row, and keeps the player's data for
 * the context menu.
 */
#pragma once

#include "game/link/networks/Player.h"
#include "game/social/leaderboards/ScoresItem.h"

class Avatar;
class BaseSprite;
class PlayerStateVisualizer;
class ScoresMenuBehaviourPlayer;

// A player's row on a leaderboard.
class ScoresItemPlayer : public ScoresItem {
public:
    Ref<BaseSprite> sprFlag;
    Ref<Avatar> avatar;
    Ref<PlayerStateVisualizer> playerStateVisualizer;  // may be missing

    void Init(const Tanks::Models::Player& shown, int place, const std::string& countryCode, Ref<ScoresMenuBehaviourPlayer> menu);
    // Takes over the last activity, the social data and the VIP status; name, place and score
    // stay.
    void UpdateData(const Tanks::Models::Player& newer);
    void CountryCode(const std::string& code);  // empty: no flag

    bool IsHighlightedItem() const override;
    void UpdateNameLabel(const std::string& name) override;

private:
    void OnClick() override;
    void ShowState();
    void ShowAvatar(const Tanks::Models::Player& of);

    Tanks::Models::Player player;
    Ref<ScoresMenuBehaviourPlayer> scoresMenuBehaviourPlayer;
    // Set with the subscription to VipStatusUpdated, which only the player's own row makes.
    bool isSubscribed = false;
};
