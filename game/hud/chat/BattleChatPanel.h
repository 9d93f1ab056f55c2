#pragma once

#include <deque>
#include <memory>
#include <string>

#include "game/hud/panels/InterfaceModuleBase.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class BattleChatPanelItem;
struct BattleChatPanelItemData;
struct ChatCall;
struct Kill;

// The last few chat commands and kills, newest first. It is hidden while any window is open.
class BattleChatPanel : public InterfaceModuleBase {
public:
    struct ShellData {
        GunShellInfo::ShellType shellType{};
        std::string spriteName;
    };

    static inline Ref<BattleChatPanel> Instance;

    Ref<SceneObject> itemsParent, template_;
    bool itemsDirection = true;  // downwards
    float itemHeight = 60, distanceBetweenItems = 10;
    std::vector<ShellData> shellsData;  // if a shell is listed twice, the later entry counts

    void AddItem(std::shared_ptr<const BattleChatPanelItemData> line);
    const ShellData* GetShellData(GunShellInfo::ShellType shellType) const;  // null if it has no picture of its own

    void WhenWoken() override;

    // Spare: nothing calls these.
    static bool OnScreen() { return Instance && Instance->IsActive(); }

private:
    void InstantiateItems();
    void UpdateChatItems();
    void UpdateVisibility();
    void OnBattleChatCommand(const ChatCall& call);
    void OnTankKilled(const Kill& kill);

    std::vector<Ref<BattleChatPanelItem>> items;
    std::deque<std::shared_ptr<const BattleChatPanelItemData>> itemsData;
};
