#pragma once

#include "Tovrenn.Runtime/account/profile/NamePresenter.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

class PopupEditName : public NameView {
public:
    Ref<Label> price;
    PARTS_FROM(NameView, price)

    // Without allowOriginalName, the name must be changed before it can be confirmed.
    void SetPlayerName(const std::string& name, bool allowOriginalName);
    void SetPrice(const std::optional<ShopPrice>& wanted);

protected:
    void OnEdited() override;

private:
    std::string originalName_;
    bool allowOriginalName_ = false;
};
VIEW(PopupEditName);

// Changes the name, for gems. The first name is free, and a player without a name can't close the popup without
// choosing one.
class EditNamePresenter : public NamePresenter<PopupEditName> {
public:
    EditNamePresenter(const ScreenContext& context, std::string defaultName)
        : NamePresenter(context), defaultName_(std::move(defaultName)) {}

protected:
    void OnViewOpened() override;

private:
    std::optional<ShopPrice> Price() const;
    void Validate();

    const std::string defaultName_;
    PopupSlot notEnoughGems_{*this};
};

}  // namespace Korrund
