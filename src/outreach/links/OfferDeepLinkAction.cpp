/*
 * Reads the offers of a link, waits for other links to finish and hands the offers to the shop.
 * parseJson() starts run(), which asks DeepLinksManager to execute this action.
 */
#include "outreach/links/OfferDeepLinkAction.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "outreach/links/DeepLinksManager.h"
#include "shop/special/SpecialOfferManager.h"

namespace game {

DESCRIBE(OfferDeepLinkAction) {
    d.base<AbstractDeepLinkAction>().creates<AbstractDeepLinkAction>().tag("typeOf", "offer");
}

bool OfferDeepLinkAction::parseJson(const JSONNode& data) {
    JSONArray offers;
    // The loader takes a list, so the single node is wrapped in one.
    offers.add(data);
    specialOffers_ = SpecialOfferLoader::offerModelsFromJson(offers);
    std::erase_if(specialOffers_, [](auto& offer) { return !offer || offer->name.empty(); });
    if (specialOffers_.empty()) return false;
    StepletRunner::immortalInstance()->runSteplet(run());
    return true;
}

Steplet OfferDeepLinkAction::run() {
    auto links = D::i<DeepLinksManager>();
    // Yields at least once, so the action doesn't start from within parseJson().
    do co_yield nullptr;
    while (links->hasActiveAction());
    links->tryExecuteDeepLinkAction(shared_from_this());
}

void OfferDeepLinkAction::execute() {
    auto manager = D::i<SpecialOfferManager>();
    for (auto& offer : std::exchange(specialOffers_, {})) {
        if (!manager) break;
        manager->addSpecialOffer(offer, true);
        // With several offers the last name stays, and that is the one OfferDeepLinkScenarioItem
        // opens.
        manager->wantedOffer = offer->name;
    }
    finishAction(bool(manager));
}

}
