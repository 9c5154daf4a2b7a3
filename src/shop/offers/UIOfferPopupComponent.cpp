/*
 * Fills the window of an offer and ties purchases in it to the offer's run. setup checks the
 * state, begins a run that is due, makes the product views, listens to their purchases, registers
 * the window with OfferManager and lets OfferWindow watch it. During a purchase expiration_ holds
 * a lock on the offer's expiration, and each outcome releases it. deinit takes back the listeners,
 * the lock and the registration.
 */
#include "shop/offers/UIOfferPopupComponent.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "shop/offers/OfferPace.h"
#include "shop/offers/OfferTimeView.h"
#include "shop/offers/OfferWindow.h"

namespace game {

DESCRIBE(OfferPopupComponent) {
    d.base<Scriptlet>();
    d.field("viewTemplates", &OfferPopupComponent::viewTemplates);
    d.field("viewsParent", &OfferPopupComponent::viewsParent);
}
DESCRIBE(UIOfferPopupComponent) {
    d.base<OfferPopupComponent>();
    d.field("offerNameLabels", &UIOfferPopupComponent::offerNameLabels);
    d.field("offerTimerLabels", &UIOfferPopupComponent::offerTimerLabels);
    d.field("aboutLabel", &UIOfferPopupComponent::aboutLabel);
}

void OfferPopupComponent::setup(const std::shared_ptr<OfferModel>& offer, const Ref<Popup>& popup) {
    using State = OfferUserData::OfferState;
    auto offers = D::i<OfferManager>();
    // Without a manager the state counts as somethingWrong, so the popup closes by the same path
    // as for an offer that has ended.
    auto state = offers ? offers->getOfferState(offer) : State::somethingWrong;
    if (state != State::shouldBeStarted &&
        state != State::active) { // it ended while the popup was on its way
        DebugConsole::log("Bad offerState for offerPopup, offer: " + offer->name(), LogType::Warning);
        return popup->closePopup();
    }
    offer_ = offer;
    setOfferNameLabelsText(offer->localizedName());
    setAboutText(offer->localizedAbout());
    // The run has to begin before the window is watched: isForSale accepts only the active state,
    // so a due offer would have its window closed at once.
    if (state == State::shouldBeStarted) {
        offers->onOfferBecameActive(offer);
        if (auto pace = D::i<OfferPace>()) pace->opened(offer->name(), true);
    }
    createProductViews();
    offerTimer_ = offers->getOfferTimer(offer);
    offers->registerDisplay(this);
    OfferWindow::watch(popup, [this] { return isForSale(); });
}

bool OfferPopupComponent::isForSale() const {
    auto offers = D::i<OfferManager>();
    // closeDisplay only sets isClosed_. That makes this false, and the watching steplet then
    // closes the window once no purchase or payout is going on.
    return !isClosed_ && offers && offers->getOfferState(offer_) == OfferUserData::OfferState::active;
}

void OfferPopupComponent::createProductViews() {
    for (auto& view : viewTemplates) view->node()->setActive(false);
    auto products = offer_->currentOfferProducts();
    // With three templates and two products, the first two are used and the third stays hidden.
    // With two templates and three products, all three views are copies, of templates 0, 1 and 1,
    // and the templates themselves stay hidden.
    bool areEnough = viewTemplates.size() >= products.size();
    for (size_t i = 0; i < products.size() && !viewTemplates.empty(); ++i) {
        auto view = viewTemplates[std::min(i, viewTemplates.size() - 1)];
        if (!areEnough) view = instantiate(view->node(), viewsParent)->get<OfferProductView>();
        view->node()->setActive(true);
        view->setup(*products[i]);
        productViews_.push_back(view);
    }
    forEachPurchaseEvent([this](auto& event, auto method) { event.add({this, method}); });
}

// The one list of events and handlers serves both for adding and for removing, so what setup
// connects is just what deinit disconnects. An event added here needs no second place.
template<class Change> void OfferPopupComponent::forEachPurchaseEvent(Change change) {
    using Self = OfferPopupComponent;
    for (auto& view : productViews_) {
        if (!view) continue;
        change(view->productController->purchasingBegan, &Self::onPurchaseBegan);
        change(view->productController->purchasingCanceled, &Self::onPurchaseEnded);
        change(view->productController->purchasingFailed, &Self::onPurchaseEnded);
        change(view->productController->purchasingCompleted, &Self::onPurchaseCompleted);
    }
}

void OfferPopupComponent::onPurchaseBegan(Sender controller) {
    expiration_ = D::i<OfferManager>()->lockOfferExpiration(offer_);
    // The mark of what was sold is put on the claim as the purchase begins, before its outcome is
    // known.
    controller->claim.together = OfferManager::createSoldMark(*offer_, controller->product()->name());
}

void OfferPopupComponent::onPurchaseCompleted() {
    // Of two products, the first one bought only changes the text to tell of the rest; the second
    // ends the offer.
    bool isAllSold = std::ranges::all_of(
        productViews_, [](auto& view) { return view->productController->isPurchasingCompleted(); });
    isAllSold ? D::i<OfferManager>()->onOfferBought(offer_) : setAboutText(Localization::get("offer_rest"));
    // Released last, so that the expiration is still locked while the offer is being reported as
    // bought.
    expiration_.release();
}

void OfferPopupComponent::deinit() {
    // offer_ is empty if setup turned the offer down, and then nothing was connected or
    // registered.
    if (!offer_) return;
    forEachPurchaseEvent([this](auto& event, auto method) { event.remove({this, method}); });
    expiration_.release();
    if (auto offers = D::i<OfferManager>()) offers->unregisterDisplay(this);
}

void OfferPopupComponent::onFrame() {
    // Absent until setup has got past its check of the state.
    if (offerTimer_) setTimerLabelsText(OfferTimeView::sentence(offerTimer_->timeToStop()));
}

// Skips absent labels. The single about label is passed as a list of one to get the same check.
static void write(const std::vector<Ref<Label>>& labels, const std::string& text) {
    for (auto& label : labels)
        if (label) label->text = text;
}

void UIOfferPopupComponent::setOfferNameLabelsText(const std::string& text) { write(offerNameLabels, text); }
void UIOfferPopupComponent::setTimerLabelsText(const std::string& text) { write(offerTimerLabels, text); }
void UIOfferPopupComponent::setAboutText(const std::string& text) { write({aboutLabel}, text); }

}
