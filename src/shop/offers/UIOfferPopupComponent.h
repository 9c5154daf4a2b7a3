// What the window of an offer shows: its name, its time, and a view for each thing that it sells. Showing it begins the run of an
// offer that is due, and selling all of it ends the run.
#pragma once

#include "shop/offers/OfferManager.h"
#include "shop/offers/OfferProductView.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class OfferPopupComponent : public Scriptlet, public IOfferDisplay {
public:
    std::vector<Ref<OfferProductView>> viewTemplates; // used as they are; where they are too few, copied
    Ref<SceneNode> viewsParent;                       // of copies

    void setup(const std::shared_ptr<OfferModel>& offer, const Ref<Popup>& popup);
    void deinit();

    std::string displayName() const override { return node()->name; }
    std::shared_ptr<OfferModel> offer() const override { return offer_; }
    void closeDisplay() override { isClosed_ = true; } // after what flies has arrived

    void onFrame() override;
    static void describe(Describe<OfferPopupComponent>&);

protected:
    virtual void setOfferNameLabelsText(const std::string& text) = 0;
    virtual void setAboutText(const std::string& text) = 0;
    virtual void setTimerLabelsText(const std::string& text) = 0;

private:
    using Sender = const Ref<BaseProductController>&;

    void createProductViews();
    template<class Change> void forEachPurchaseEvent(Change change);
    void onPurchaseBegan(Sender controller);
    void onPurchaseEnded() { expiration_.release(); }
    void onPurchaseCompleted();
    bool isForSale() const;

    std::shared_ptr<OfferModel> offer_;
    std::shared_ptr<OfferTimer> offerTimer_;
    std::vector<Ref<OfferProductView>> productViews_;
    Lock expiration_;
    bool isClosed_ = false;
};

class UIOfferPopupComponent : public OfferPopupComponent {
public:
    std::vector<Ref<Label>> offerNameLabels, offerTimerLabels;
    Ref<Label> aboutLabel; // the Captain's line; may be absent
    static void describe(Describe<UIOfferPopupComponent>&);

protected:
    void setOfferNameLabelsText(const std::string& text) override;
    void setAboutText(const std::string& text) override;
    void setTimerLabelsText(const std::string& text) override;
};

}
