#pragma once

#include "game/gui/pages/HangarPage.h"

class ActivatedUpDownButton;
class ClickableItem;
class ToggleControl;

// Asks the player to accept the terms. It opens when the game server refuses to continue without that.
class EULAInfoPage : public HangarPage {
public:
    static inline Ref<EULAInfoPage> Instance;

    Ref<ActivatedUpDownButton> btnAccept;
    Ref<ClickableItem> btnDecline;
    Ref<ToggleControl> iAgree;
    Ref<ClickableItem> lblIAgree, lblEULALink, lblRulesConfLink;  // texts that can be tapped

protected:
    void Create() override;
    void Init() override;
    void Show() override;
    void Hide() override;
    void ProfileChanged() override;

private:
    void OnEulaClick();
    void OnRulesConfClick();
    void OnToggleIAgree();
    void OnIAgreeLblClick();
    void OnBtnAcceptClick();
    void OnBtnDeclineClick();
    void RequestSuccessed();

    bool isWindowActive = false;  // from the first showing until the player accepts, even while another page is open
};
