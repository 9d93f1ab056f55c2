#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Coroutine.h"
#include "engine/objects/SceneObject.h"
#include "game/link/networks/Player.h"

class ActivatedUpDownButton;
class Avatar;
class BaseSprite;
class JsonPrefs;
class TextMesh;

// The hangar's page about any player, also the local one.
class PlayerInfo : public Component {
public:
    static inline Ref<PlayerInfo> Instance;

    Ref<TextMesh> nicknameValueLabel, levelValueLabel, statusValueLabel, countryValueLabel, regionValueLabel, tanksValueLabel;
    Ref<TextMesh> battlesCountValueLabel, maxKillsInARowValueLabel, shootsValueLabel, hitsValueLabel, accuracyValueLabel, fragsValueLabel,
        mileageValueLabel, deathsValueLabel;
    Ref<TextMesh> clanName;
    Ref<BaseSprite> clanIco;
    Ref<Avatar> avatar;
    Ref<ActivatedUpDownButton> btnFriend, btnUnfriend;
    Ref<SceneObject> clanInfoBtn;

    void Show(int playerId, const std::string& nickname);  // opens when the game server has answered

    // Called by the page's buttons.
    void Close();
    void Friend();
    void Unfriend();
    void ShowClanInfo();

    void WhenWoken() override { Instance = this; }

private:
    Task<> Load(int playerId, std::string nickname);
    void Fill(const JsonPrefs& info, const std::string& nickname);
    void ShowClan();
    void ShowStatistics(const JsonPrefs& info);
    void ShowFriendship(int playerId, bool isFriend);

    int id = 0;                    // of the player requested last
    Tanks::Models::Player player;  // the player shown
};
