// Makes buttons of offers by the name of their blueprint, for who has no panel of icons.
#pragma once

#include "shop/offers/OfferButton.h"

namespace game {

class OfferButtonsFactory {
public:
    explicit OfferButtonsFactory(std::string buttonsFolder) : buttonsFolder_(std::move(buttonsFolder)) {}
    static OfferButtonsFactory createLobbyFactory() { return OfferButtonsFactory("Widgets"); }

    // In the middle of its parent. Absent: there is no such button, and the log says so.
    Ref<OfferButton> createButton(const std::shared_ptr<OfferModel>& offer,
                                  const Ref<SceneNode>& parent) const;
    Ref<OfferButton> loadButton(const std::string& name) const; // the template

private:
    std::string buttonsFolder_;
};

}
