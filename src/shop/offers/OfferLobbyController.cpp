/*
 * Brings offers to the lobby in two ways. As a scenario item it opens the popup of an offer that
 * should be started, and finishes when that popup is over or couldn't open. Beside that it looks
 * regularly at the active offer and adds, swaps or removes the icon that opens its popup again.
 * Neither happens before initOfferLobbyController(), and both checkCondition() and the icon wait
 * until the prices are there.
 */
#include "shop/offers/OfferLobbyController.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/scenarios/Visit.h"
#include "shop/offers/OfferButtonsFactory.h"
#include "shop/offers/OfferPace.h"

namespace game {

DESCRIBE(OfferLobbyController) {
    d.base<AbstractScenarioItem>().implements<IOfferController>();
    d.field("buttonsFolder", &OfferLobbyController::buttonsFolder);
}

static constexpr const char* iconName = "offer";

void OfferLobbyController::onCreate() { SceneComponentProvider::registerComponent<IOfferController>(this); }

void OfferLobbyController::initOfferLobbyController() {
    // The present minLevel is handed over as the fallback for a missing entry.
    if (auto parameters = D::i<GameParameters>())
        minLevel = parameters->data()["offers"].getInt("minLevel", minLevel);
    isInited_ = true;
    updateButton();
}

void OfferLobbyController::onFrame() {
    constexpr double pause = 0.5; // seconds
    if (!isInited_ || Time::unscaled() < nextLook_) return;
    nextLook_ = Time::unscaled() + pause;
    updateButton();
}

void OfferLobbyController::onDestroy() { isInited_ = false; }

bool OfferLobbyController::canOfferBeShown() const {
    auto popups = D::i<IPopupManager>();
    auto scenes = SceneLoaderManager::instance();
    // The level has to be above minLevel, not equal to it: with 50, the first that passes is 51.
    return isInited_ && !DialogueManager::isConversationActive() && popups &&
           !popups->isPopupOpenedOrOpening() && scenes && !scenes->isLoading() && Player::level() > minLevel;
}

bool OfferLobbyController::pricesLoaded(const OfferModel& offer) {
    std::vector<std::shared_ptr<ProductModel>> products;
    // Two models for each product, its own and that of the full price, so an offer of two products
    // hands over four.
    for (auto& product : offer.currentOfferProducts()) {
        products.push_back(product->productModel);
        products.push_back(product->fullPriceProductModel);
    }
    return OfferPace::canBuy(products);
}

std::shared_ptr<OfferModel> OfferLobbyController::dueOffer() const {
    auto offers = D::i<OfferManager>();
    auto due = offers ? offers->getOffers(OfferUserData::OfferState::shouldBeStarted)
                      : std::vector<std::shared_ptr<OfferModel>>();
    return due.empty() ? nullptr : due.front();
}

bool OfferLobbyController::checkCondition() {
    auto pace = D::i<OfferPace>();
    if (!Visit::instance()->needsComfort() || !pace || !pace->mayOpen(true) || !canOfferBeShown())
        return false;
    auto offer = dueOffer();
    return offer && pricesLoaded(*offer);
}

void OfferLobbyController::execute() {
    // Looked up again, since the offer may be gone since checkCondition(). finishExecute() is
    // reached on both ways, or the scenario would never end.
    if (auto offer = dueOffer()) return showPopup(offer, {this, &OfferLobbyController::finishExecute});
    finishExecute();
}

void OfferLobbyController::showPopup(const std::shared_ptr<OfferModel>& offer, Action<> over) {
    auto offers = D::i<OfferManager>();
    if (!offers || !canOfferBeShown()) return over();
    offers->showOfferPopup(offer,
                           {this,
                            [this, over] {
                                updateButton();
                                over();
                            }},
                           over);
}

// One that runs has it, as long as it can be bought.
void OfferLobbyController::updateButton() {
    auto icons = S::di<LobbyIconContainerManager>();
    auto offers = D::i<OfferManager>();
    auto popups = D::i<IPopupManager>();
    // While a popup is open the icon stays as it is, even if its offer has ended; the next look
    // after the closing catches up.
    if (!icons || !isInited_ || (popups && popups->isPopupOpenedOrOpening())) return;
    auto active = offers ? offers->getOffers(OfferUserData::OfferState::active)
                         : std::vector<std::shared_ptr<OfferModel>>();
    auto offer = active.empty() || !pricesLoaded(*active.front()) ? nullptr : active.front();
    // As long as the same offer stays, the regular look ends here, so the icon isn't rebuilt and
    // hops only when it is new.
    if (offer == shown_) return;
    // shown_ changes before the button is loaded, so a button that fails to load isn't tried again
    // at each look.
    if (std::exchange(shown_, offer))
        if (auto old = icons->removeIcon(iconName)) destroy(old->node());
    if (!offer) return;
    auto button = icons->addIcon(iconName, OfferButtonsFactory(buttonsFolder).loadButton(offer->buttonName))
                      .as<OfferButton>();
    if (!button) return;
    button->init({this, [this, offer] { showPopup(offer); }}, offers->getOfferTimer(offer));
    button->setup(offer);
    button->show();
    constexpr double hop = 0.3;
    Tween::scale(button->node(), 1, hop).from(0).ease(Ease::OutBack);
}

}
