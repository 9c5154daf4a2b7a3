/*
 * Pays what a link brings once the player takes it in a window. parseJson() collects the goods,
 * execute() opens the window, onOpened() fills it, and onTaken() pays and ends the action. Closing
 * or aborting ends it with false, unless it has ended already: finishAction() heeds only its first
 * call.
 */
#include "outreach/links/GiftDeepLinkAction.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "models/config/SimpleModificationsStringParser.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(GiftDeepLinkAction) {
    d.base<AbstractDeepLinkAction>().creates<AbstractDeepLinkAction>().tag("typeOf", "gift");
}

// What this version doesn't know is left out.
bool GiftDeepLinkAction::parseJson(const JSONNode& data) {
    popupName_ = data["popup"].value();
    if (popupName_.empty()) popupName_ = defaultPopupName;
    for (const JSONNode& part : data["modifications"].childs()) {
        std::string resource = part["resource"].value(), count = part["count"].value();
        // The try stands inside the loop, so one unreadable part costs only itself; a link with no
        // good part left is refused below.
        try {
            auto goods = SimpleModificationsStringParser::createResourceModification(resource, count);
            modifications_.insert(modifications_.end(), goods.begin(), goods.end());
        } catch (const Error& fault) {
            DebugConsole::log("DeepLinks", id() + ": " + fault.what(), LogType::Warning);
        }
    }
    return !modifications_.empty();
}

void GiftDeepLinkAction::execute() {
    D::i<IPopupManager>()->openPopup(popupName_, {.opened = {this, &GiftDeepLinkAction::onOpened},
                                                  .closed = {this, &GiftDeepLinkAction::onClosed},
                                                  .aborted = {this, &GiftDeepLinkAction::onClosed}});
}

void GiftDeepLinkAction::onOpened(const Ref<Popup>& popup) {
    popup_ = popup.as<GiftDeepLinkPopup>();
    if (!popup_) return popup->closePopup(); // the server has named another kind of window
    popup_->giftMustBeApplied.add({this, &GiftDeepLinkAction::onTaken});
    popup_->initGift(modifications_);
}

void GiftDeepLinkAction::onTaken() {
    if (isFinished()) return; // a second tap
    // Built from the id just as isDeepLinkUsed() builds it: "welcome" gives "link.welcome".
    const std::string claim = claimOf(id());
    auto gift = std::make_shared<ProductModel>(0, claim);
    gift->setModifications(modifications_);
    auto pictures = FlyingRewardAnimation::picturesIn(popup_->resourceViewFactory->node());
    // The result of play() becomes that of the action; with false the link stays in the manager's
    // waiting_.
    finishAction(RewardAnimatedPurchase::play(gift, pictures, {.id = claim, .mark = claim}));
}

}
