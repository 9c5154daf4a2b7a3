// The window of a social offer: what there is to win, and the ways to say yes, not now, and no. It is told the offer.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "shop/social/BaseFacebookOffer.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class FacebookOfferMainPopup : public VexelUIPopup {
public:
    Ref<ResourceViewFactoryMap> factoryMap; // may be missing

    virtual void offerActionButton() {}
    void notNowButton() { onCloseButton(); }
    void noThanksButton();
    void onCloseButton() override;

    void objectiveInit(const PopupArguments& arguments) override;
    void onStart() override;
    static void describe(Describe<FacebookOfferMainPopup>&);

protected:
    void onResume(PopupState previous) override;

    std::shared_ptr<BaseFacebookOffer> offerController_;
};

// Leads to the popup in which the player gives a name, and logs in.
class LoginFBMainPopup : public FacebookOfferMainPopup {
public:
    static constexpr const char* changeNamePopup = "changeName";

    void offerActionButton() override;
    static void describe(Describe<LoginFBMainPopup>&);
};

// Leads to a page. The gift is for who comes back from there.
class InviteMainPopup : public FacebookOfferMainPopup {
public:
    std::string targetUrl;

    void offerActionButton() override;
    void onFocus(bool hasFocus) override;
    static void describe(Describe<InviteMainPopup>&);

private:
    bool giveReward_ = false;
};

class InviteFBMainPopup : public InviteMainPopup {
public:
    static void describe(Describe<InviteFBMainPopup>&);
};

class InviteInstagramMainPopup : public InviteMainPopup {
public:
    static void describe(Describe<InviteInstagramMainPopup>&);
};

}
