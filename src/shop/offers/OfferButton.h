// The button beside the island that keeps an offer until its time is over.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "shop/offers/OfferManager.h"

namespace game {

class OfferButton : public BaseLobbyIcon {
public:
    Ref<Image> picture; // of the first thing that it sells; may be absent

    const std::shared_ptr<OfferModel>& offer() const { return offer_; }
    void setup(const std::shared_ptr<OfferModel>& offer);

    void onFrame() override;
    void onButtonClick() override;
    static void describe(Describe<OfferButton>&);

protected:
    virtual void setTimerLabelText(const std::string& text) = 0;
    virtual void setOfferNameLabelText(const std::string& text) = 0;

private:
    std::shared_ptr<OfferModel> offer_;
    std::shared_ptr<OfferTimer> offerTimer_;
};

class VexelUIOfferButton : public OfferButton {
public:
    Ref<Label> offerNameLabel, timerLabel; // may be absent
    static void describe(Describe<VexelUIOfferButton>&);

protected:
    void setTimerLabelText(const std::string& text) override;
    void setOfferNameLabelText(const std::string& text) override;
};

}
