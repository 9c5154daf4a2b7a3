/*
 * Offers the first available gift of a link as a step of the scenario, which goes on once the gift
 * is over or can't start.
 */
#include "outreach/links/GiftDeepLinkScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "outreach/links/DeepLinksManager.h"
#include "outreach/links/GiftDeepLinkAction.h"

namespace game {

DESCRIBE(GiftDeepLinkScenarioItem) { d.base<AbstractScenarioItem>(); }

bool GiftDeepLinkScenarioItem::checkCondition() {
    auto links = D::i<DeepLinksManager>();
    return links && links->getAvailableDeepLink<GiftDeepLinkAction>();
}

void GiftDeepLinkScenarioItem::execute() {
    auto links = D::i<DeepLinksManager>();
    auto gift = links->getAvailableDeepLink<GiftDeepLinkAction>();
    // The gift may have gone since checkCondition(); finishing at once keeps the scenario from
    // waiting.
    if (!gift) return finishExecute();
    links->tryExecuteDeepLinkAction(gift, {this, [this] { finishExecute(); }});
}

}
