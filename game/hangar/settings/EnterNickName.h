#pragma once

#include "game/gui/pages/HangarPage.h"

class BaseSprite;
class TextInput;
class TextMesh;

// Asks new players for their name, once. They can put it off, because the first name is free on the settings page, too.
class EnterNickName : public HangarPage {
public:
    static constexpr const char* PAGE = "EnterName";
    static inline Ref<EnterNickName> Instance;

    Ref<TextInput> thisUiItem;      // the field for the name
    Ref<TextMesh> nickChangePrice;  // the price of a later change
    Ref<BaseSprite> nickChangeCurrencySprite;
    Ref<SceneObject> priceWrapper;  // optional: hidden if that price is unknown

    void PopUpNicknameWindow();  // only if the player still has to be asked

    // Called by the page's buttons.
    void Submit();
    void EnterNickLater();

protected:
    void Create() override { Instance = this; }
    void Init() override;
    void ProfileChanged() override;

private:
    void OnSettled();

    bool isWaitingServerAnswer = false;  // disables the buttons: a second name would cost money
};
