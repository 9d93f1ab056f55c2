#pragma once

#include <optional>

#include "game/shop/bank/BankLot.h"
#include "game/shop/bank/VIPOffer.h"

class BaseSprite;
class HorizontalLayout;

// A number of days of VIP status, with extra days during an offer.
class VIPItem : public BankLot {
public:
    Ref<TextMesh> expirationLable;  // the days
    Ref<HorizontalLayout> durationAligner;
    Ref<BaseSprite> customDaySprite;  // optional
    std::optional<::VIPOffer> VIPOffer;

    void Initialize(const std::vector<std::any>& parameters) override;  // takes the product, and finds the offer itself
    void UpdateElements() override;

    void WhenEnabled() override;
};

// The same on the page of special offers, where it leads to its lot in the bank.
class VIPOfferItem : public VIPItem {
protected:
    void OnClick() override;
};
