/*
 * Starts offers, resets them, and shows or changes what they depend on. Starting one and the full
 * reset go through ToolHand as commands, while the reset without a new visit clears the stored
 * data itself and then refreshes the buttons in the scene. The segment tool writes payment figures
 * into the user profile before it makes an offer drop its products. The last tool only reads
 * session counters and shows them in a popup.
 */
#include "tools/debug/live/OfferTools.h"

#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "shop/social/FacebookOfferManager.h"
#include "shop/special/SpecialOfferButton.h"
#include "shop/special/SpecialOfferManager.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/live/SpecialOffers.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(OfferStarter) {
    d.base<BaseDebugTool>();
    d.field("input", &OfferStarter::input);
    d.call("StartOffer", &OfferStarter::startOffer);
}
DESCRIBE(DebugToolSpecialOfferResetter) {
    d.base<BaseDebugComponent>();
    d.field("button", &DebugToolSpecialOfferResetter::button);
}
DESCRIBE(SpecialOfferResetter) {
    d.base<BaseDebugTool>();
    d.call("RessetSpecialOffer", &SpecialOfferResetter::ressetSpecialOffer);
}
DESCRIBE(DebugToolNyOfferSegmentChanger) {
    using T = DebugToolNyOfferSegmentChanger;
    d.base<BaseDebugTool>();
    d.field("offerName", &T::offerName);
    d.field("purchaseCountText", &T::purchaseCountText);
    d.field("maxBillText", &T::maxBillText);
    d.field("avgBillText", &T::avgBillText);
    d.field("lastPurchase", &T::lastPurchase);
    d.call("OnClick", &T::onClick);
}
DESCRIBE(DebugToolsFBOffersInfo) {
    d.base<Scriptlet>();
    d.call("ShowOfferInfo", &DebugToolsFBOffersInfo::showOfferInfo);
}

// Hands the real work to activateTool() as a callback; startOfferAction() is not called directly.
void OfferStarter::startOffer() { activateTool({this, &OfferStarter::startOfferAction}); }

void OfferStarter::startOfferAction() {
    // An empty name returns before completeAction(), so the tool is not completed and a name can
    // still be typed.
    if (input->text().empty()) return;
    ToolHand::doActs("offer " + ToolHand::quoted(input->text()));
    completeAction();
}

void DebugToolSpecialOfferResetter::init() {
    BaseDebugComponent::init();
    button->onClick.add({this, &DebugToolSpecialOfferResetter::resetSpecialOfferAction});
}
void DebugToolSpecialOfferResetter::resetSpecialOfferAction() { ToolHand::doActs("offers reset"); }

void SpecialOfferResetter::ressetSpecialOffer() {
    activateTool({this, &SpecialOfferResetter::resetSpecialOfferAction});
}
void SpecialOfferResetter::resetSpecialOfferAction() {
    // False leaves the stored pauses alone, so an offer in its pause remains so.
    SpecialOffers::forget(false);
    // The buttons are set up again only after the data is cleared, or they would be built from the
    // old values. Inactive ones are included, as they may be shown later.
    for (auto& button : Scenes::findAll<SpecialOfferButton>(Inactive::Include)) button->initButton();
    completeAction();
}

void DebugToolNyOfferSegmentChanger::onStart() {
    // Only an empty field gets the default, so a name already there is kept.
    if (offerName && offerName->text().empty()) offerName->setText("easter2020_2");
}

void DebugToolNyOfferSegmentChanger::onClick() {
    auto offers = D::i<SpecialOfferManager>();
    // A missing manager, a missing field and an unknown name all end as null and lead to the same
    // warning, before anything in the profile is changed.
    auto offer = offers && offerName ? offers->getSpecialOffer(offerName->text()) : nullptr;
    if (!offer) {
        Toast::log("There is no special offer " + (offerName ? offerName->text() : ""),
                   Toast::LogLevel::Warning, 4);
        return;
    }
    ToolHand::tell(*this, "OnClick");
    // The profile comes first: the product names are emptied afterwards so that the new choice is
    // made with the new payment figures. An offer without segments keeps its products.
    changeUserBillInfo();
    if (!offer->segments.empty()) offer->setProductNames({});
}

void DebugToolNyOfferSegmentChanger::changeUserBillInfo() const {
    auto& profile = UserProfileController::profile();
    // An empty or unreadable field counts as 0 and is therefore written as 0. To leave a value as
    // it is, the field needs a negative number, such as -1.
    auto whole = [](const Ref<InputField>& field) { return Text::parse<int>(field->text()).value_or(0); };
    auto money = [](const Ref<InputField>& field) {
        return StringTools::floatTryParse(field->text()).value_or(0);
    };
    if (purchaseCountText && whole(purchaseCountText) >= 0)
        profile.setAmountProductsBuy(whole(purchaseCountText));
    if (maxBillText && money(maxBillText) > -1) profile.setMaxOrderValue(money(maxBillText));
    // The profile holds the total spent, not the average, so the average is multiplied by the
    // count: 2.5 with 4 purchases gives 10. Both fields are needed for this.
    if (avgBillText && purchaseCountText && money(avgBillText) > -1)
        profile.setAmountMoneySpentUsd(money(avgBillText) * float(whole(purchaseCountText)));
    if (lastPurchase && whole(lastPurchase) >= 0) profile.setLastPurchase(whole(lastPurchase));
    // Saved once, after all the values are set.
    profile.saveUserProfile();
}

void DebugToolsFBOffersInfo::showOfferInfo() {
    auto offers = D::i<FacebookOfferManager>();
    auto popups = D::i<IPopupManager>();
    if (!offers || !popups) return;
    // The name is padded to ten characters on the left side of its column, the two numbers are set
    // to the right in five. The heading uses the same line, so the columns match.
    constexpr const char* line = "{0,-10} | {1,5} | {2,5}\n";
    std::string text = Text::format(line, "name", "total", "skip");
    for (auto name : {FacebookOfferManager::loginOffer, FacebookOfferManager::inviteOffer,
                      FacebookOfferManager::instagramOffer})
        if (auto offer = offers->offer(name))
            text += Text::format(line, offer->name(), offer->showSessionCounter(), offer->sessionCounter());
    // The text is captured by value, because the callback may run after this method has returned.
    popups->openPopup("MessagePopup", {.opened = [text](const Ref<Popup>& popup) {
                          popup->objectiveInit({Value(text), Value(std::string("Facebook offers"))});
                      }});
}

}
