#pragma once

#include "game/hangar/pages/HangarPage.h"

class BaseSprite;
class TextInput;
class TextMesh;

// Asks a new player for his name, once. He may put it off; the first name is free on the settings page too.
class EnterNickName : public HangarPage {
public:
    static constexpr const char* PAGE = "EnterName";
    static inline Ref<EnterNickName> Instance;

    Ref<TextInput> thisUiItem;      // takes the name
    Ref<TextMesh> nickChangePrice;  // of a later change
    Ref<BaseSprite> nickChangeCurrencySprite;
    Ref<SceneObject> priceWrapper;  // optional: hidden when no such price is known

    void PopUpNicknameWindow();  // if it is due

    // For the buttons of the page.
    void Submit();
    void EnterNickLater();

protected:
    void Create() override { Instance = this; }
    void Init() override;
    void ProfileChanged() override;

private:
    void OnSettled();

    bool isWaitingServerAnswer = false;  // the buttons do nothing meanwhile: a second name would have to be paid for
};
