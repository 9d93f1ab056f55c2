#pragma once

#include <optional>

#include "game/shop/bank/BankLot.h"
#include "game/shop/bank/VIPOffer.h"

class BaseSprite;
class HorizontalLayout;

// Some days of VIP status; more of them while an offer runs.
class VIPItem : public BankLot {
public:
    Ref<TextMesh> expirationLable;  // the days
    Ref<HorizontalLayout> durationAligner;
    Ref<BaseSprite> customDaySprite;  // may be missing
    std::optional<::VIPOffer> VIPOffer;

    void Initialize(const std::vector<std::any>& parameters) override;  // the product; it finds the offer itself
    void UpdateElements() override;

    void WhenEnabled() override;
};

// The same among the special offers: it leads to its lot in the bank.
class VIPOfferItem : public VIPItem {
protected:
    void OnClick() override;
};
