#pragma once

#include "game/hangar/HangarPage.h"

class ActivatedUpDownButton;
class ClickableItem;
class ToggleControl;

// Asks the player to accept the terms. It comes up when the game server refuses to go on without that.
class EULAInfoPage : public HangarPage {
public:
    static inline Ref<EULAInfoPage> Instance;

    Ref<ActivatedUpDownButton> btnAccept;
    Ref<ClickableItem> btnDecline;
    Ref<ToggleControl> iAgree;
    Ref<ClickableItem> lblIAgree, lblEULALink, lblRulesConfLink;  // texts that can be tapped

    // Where the terms and the rules of privacy can be read whole; a link without an address isn't shown.
    std::string urlEULARussian, urlEULAEnglish, urlRulesConfRussain, urlRulesConfEnglish;

protected:
    void Create() override;
    void Init() override;
    void Show() override;
    void ProfileChanged() override;

private:
    const std::string& UrlEULA() const;
    const std::string& UrlRulesConf() const;

    void OnEulaClick();
    void OnRulesConfClick();
    void OnToggleIAgree();
    void OnIAgreeLblClick();
    void OnBtnAcceptClick();
    void OnBtnDeclineClick();
    void RequestSuccessed();

    bool isWindowActive = false;
};
