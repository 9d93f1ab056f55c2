#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/gui/pages/IActivatable.h"
#include "game/link/catalogue/BravikProduct.h"

class Factory;

struct IBankTabPageController {
    virtual ~IBankTabPageController() = default;
    virtual void SetLotInView(const std::string& productId) = 0;
    virtual int ItemsCount() const = 0;
    virtual void CreateOrUpdateItems() = 0;
};

// Base of the bank's tabs: a row of lots, which is what the bank sells, below a wrapper. The tab itself is always active.
class BankTab : public Component, public IBankTabPageController, public ITogglablePageController {
public:
    Ref<SceneObject> wrapper;
    Ref<Factory> factory;
    BravikProduct::ProductType productType{};

    void SetLotInView(const std::string& productId) override;  // scrolls forwards until the lot is in the middle
    int ItemsCount() const override;
    void CreateOrUpdateItems() override {}

    bool IsActive() const override;
    void SetActive(bool on) override;

    void WhenWoken() override;

protected:
    virtual void OnLanguageChange() { CreateOrUpdateItems(); }
    std::vector<Shared<BravikProduct>> ActiveProducts(BravikProduct::ProductType type) const;  // in the catalogue's order
};
