#pragma once

#include "game/gui/windows/MessageBox.h"
#include "game/hangar/settings/KeyRemapItem.h"

class Factory;

// The list in which players choose their keys. Changes take effect at once, but are lost at the next LoadAllMaps unless the settings page
// saves them. A map holds the keys of one category.
class UserRemapKeyboard : public Component {
public:
    INNER_ENUM(Category, Default, Tank, SpaceShip, Aircraft, Helicopter, Nortage, Car)  // numbered like the ids in the input's content

    Category category = Category::Tank;  // whose keys it edits; Default: those of the running edition
    Ref<Factory> factory;

    void LoadAllMaps();  // ignores stored maps that are damaged
    void SaveAllMaps();
    void ResetOnDefault();
    void CopyOneCategoryActionsToAnother(Category source, Category destination);

    void Initialize();                                                                 // fills the list
    void Remap(KeyRemapItem::Data row, KeyRemapItem::Data::ButtonType type, Key key);  // also takes the key away from other actions
    bool IsAnyItemRemapInProcess() const;
    void OnClick(Ref<ClickableItem> button);  // "btnCancel" or "btnReset"

    void WhenEnabled() override { Initialize(); }

private:
    Category Edited() const;
    static Ref<ControllerMap> MapOf(Category keys);
    void Migrate();
    void OnResetAnswered(MessageBox::Answer answer);
};
