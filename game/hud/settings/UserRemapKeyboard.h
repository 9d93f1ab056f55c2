#pragma once

#include "game/hud/settings/KeyRemapItem.h"
#include "game/startup/MessageBox.h"

class Factory;

// The list in which the player chooses his keys. His changes act at once; unless the settings page saves them, they are gone when
// LoadAllMaps next brings back the stored keys.
// A map is the keys of one category here.
class UserRemapKeyboard : public Component {
public:
    INNER_ENUM(Category, Default, Tank, SpaceShip, Aircraft, Helicopter, Nortage, Car)  // by their ids in the input's content

    Category category = Category::Tank;  // whose keys it edits; Default: those of the edition that runs
    Ref<Factory> factory;

    void LoadAllMaps();  // a stored map that is damaged counts as none
    void SaveAllMaps();
    void ResetOnDefault();
    void CopyOneCategoryActionsToAnother(Category source, Category destination);

    void Initialize();                                                                 // its rows
    void Remap(KeyRemapItem::Data row, KeyRemapItem::Data::ButtonType type, Key key);  // and takes the key from other actions
    bool IsAnyItemRemapInProcess() const;
    void OnClick(Ref<ClickableItem> button);  // "btnCancel" or "btnReset"

    void WhenEnabled() override { Initialize(); }

private:
    Category Edited() const;
    static Ref<ControllerMap> MapOf(Category keys);
    void Migrate();
    void OnResetAnswered(MessageBox::Answer answer);
};
