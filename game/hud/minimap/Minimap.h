#pragma once

#include <map>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleEvents.h"

class MinimapTankIcon;

// The map from above, with an icon for each vehicle. In the scene, the object "MapCornerBL" and its child "MapCornerTR" mark the lower left
// and the upper right corner of the picture.
class Minimap : public Component {
public:
    static inline Ref<Minimap> Instance;
    static inline Ref<SceneObject> realMapCornerBL, realMapCornerTR;
    static inline float scaleKoefX = 1, scaleKoefY = 1;  // interface units per metre

    Ref<SceneObject> wrapper;      // hidden while the statistics table is shown
    Ref<SlicedSprite> sprMap;      // has a SpriteFromTexture beside it
    Ref<SceneObject> itemsParent;  // at the picture's upper right corner
    Ref<MinimapTankIcon> itemPrefab;
    Ref<TextMesh> ourTeamCount, enemyTeamCount;  // may be missing, like the next one
    Ref<SceneObject> battleCountGO;              // holds both counts

    Ref<MinimapTankIcon> GetItem(int playerId) const;  // null if the player has none
    void ShowIcon(int playerId);
    void HideIcon(int playerId, bool remove);

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    Task<> LoadPicture();
    void ShowScores();
    void OnMainTankAppeared();
    void OnTankCame(int playerId);
    void OnTankKilled(const Kill& kill);
    void OnPlayerGone(int playerId);
    void OnStatTableChangeVisibility(bool isShown);
    void OnBattleChatCommand(const ChatCall& call);

    std::map<int, Ref<MinimapTankIcon>> items;  // by player id
};
