/*
 * Shows the goods of a link and tells its listener when the player takes them.
 */
#include "outreach/links/GiftDeepLinkPopup.h"

#include "engine/ui/Layout.h"

namespace game {

DESCRIBE(GiftDeepLinkPopup) {
    d.base<VexelUIPopup>();
    d.field("resourceViewFactory", &GiftDeepLinkPopup::resourceViewFactory);
    d.field("widthOfBottle", &GiftDeepLinkPopup::widthOfBottle);
    d.call("OnGetButtonClicked", &GiftDeepLinkPopup::onGetButtonClicked);
}

void GiftDeepLinkPopup::initGift(const UDModifications& modifications) {
    auto place = resourceViewFactory->node();
    resourceViewFactory->initialize();
    auto views = resourceViewFactory->buildModificationView(modifications, place);
    for (auto& view : views) view->node()->setActive(true);
    // Only a pair of views gets this spacing; any other number keeps the row's own.
    if (auto row = place->get<LayoutRow>(); row && views.size() == 2) row->spacing.x = widthOfBottle;
}

void GiftDeepLinkPopup::onGetButtonClicked() {
    // The event must come first: closing ends the action with false if it hasn't ended yet.
    giftMustBeApplied.raise();
    closePopup();
}

}
