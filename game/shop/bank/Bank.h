#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "game/gui/buttons/ToggleBehaviour.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/HangarPage.h"
#include "game/link/profile/Price.h"

class BankTab;
class TextMesh;

// The hangar's page that sells gold, silver, VIP status and kits for real money. GoToBank refuses until the store is ready, because the
// tabs are filled only then.
class Bank : public HangarPage {
public:
    INNER_ENUM(Tab, Gold, Silver, Vip, Kits)

    static constexpr const char* PAGE = "Bank";
    static constexpr const char* PARAM_TAB = "Tab";                          // window data: a Tab
    static constexpr const char* PARAM_BRAVIK_INAPP_ID = "BravikProductID";  // a std::string: the lot to scroll to

    static inline Ref<Bank> Instance;
    static bool IsInitialized() { return Instance && Instance->isInitialized; }

    static void GoToBank(Tab tab, GUIPager::PageOptions options = {});
    // For players who have too little of that money for a purchase. The voice says so if required.
    static void GoToBank(ProfileInfo::PriceCurrency missing, bool voiceRequired = true);
    static void GoToLot(Tab tab, const std::string& productId);
    static void SetNeededBankLot(ProfileInfo::PriceCurrency currency, const std::string& productId);  // scrolls to it in the open bank
    static Tab CurrencyToTab(ProfileInfo::PriceCurrency currency);
    static bool ItsTimeToShowNewbieKits();

    Tab CurrentTab() const { return toggleBehaviour->CurrentToggle(); }
    std::optional<Tab> PreviousTab() const;  // the last other tab that the player saw since the page was shown, if any
    void UpdateKitsTabState();               // hides the tab for kits while none is on offer

    Ref<ToggleButtonGroup> tabsGroup;        // in the order of Tab, like the next
    std::vector<Ref<SceneObject>> tabPages;  // each has a BankTab
    Ref<TextMesh> lblAdsFree;
    Ref<SceneObject> buttons;  // has the button for the sales; VIPBankTab hides it while it is open

protected:
    void Create() override;
    void Init() override;
    void ProfileChanged() override { UpdateAdsFreeLabel(); }
    void Show() override;
    void Hide() override;

private:
    void BankInit();
    void CreateBankFrames();
    void OnBankInitialized();
    static void OfferNewbieKits();
    void UpdateAdsFreeLabel();
    Ref<BankTab> TabPage(Tab tab) const;
    bool HasKits() const;

    static inline int counterForShowingNewbieKitsAfterBattle = 0;  // visits to the hangar since the kits last opened by themselves
    std::optional<TabBehaviourBank<Tab>> toggleBehaviour;
    bool isInitialized = false;
};
