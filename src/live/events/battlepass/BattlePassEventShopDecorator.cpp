/*
 * Decides at the shop's start whether the ticket's card is due, counts the opening, then loads the
 * card and puts it first on the active shelf. The pack behind it is hidden until the player asks
 * for more offers; then the pack returns and the card moves to the long list. The count and the
 * first day are kept in the persistent prefs.
 */
#include "live/events/battlepass/BattlePassEventShopDecorator.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/profile/UserProfileController.h"
#include "engine/ui/Button.h"
#include "ui/bundles/AssetReference.h"

namespace game {

DESCRIBE(BattlePassEventShopDecorator) {
    d.base<Scriptlet>();
    d.field("card", &BattlePassEventShopDecorator::card);
    d.field("ticketPopupName", &BattlePassEventShopDecorator::ticketPopupName).tag("names", "popups");
    d.call("OnGetButtonClick", &BattlePassEventShopDecorator::onGetButtonClick);
}

void BattlePassEventShopDecorator::onStart() {
    shop_ = node()->get<RuxaShopScrollPopup>();
    battlePass_ = D::i<BattlePassEvent>();
    // Openings that fail here are not counted.
    if (!shop_ || !battlePass_ || !battlePass_->isReallyActivated() || battlePass_->isFinished() ||
        battlePass_->isGoldStatus() || !battlePass_->isStartShown() || !battlePass_->isWorthSailing())
        return;
    // Asked before the count is raised, so the first opening sees 0 and a purchaser gets the card
    // at 0, 2, 4. isDue may also set the count to 0, which the next lines raise to 1.
    bool isShown = isDue();
    auto prefs = D::i<IPersistentPrefs>();
    prefs->setInt(showCounterKey, prefs->getInt(showCounterKey, 0) + 1);
    if (!isShown) return;
    listen(shop_->onMoreButtonClicked, {this, &BattlePassEventShopDecorator::onMoreOffers});
    listen(shop_->resumePopupEventHandler, {this, &BattlePassEventShopDecorator::onResumed});
    startSteplet(show());
}

// The count begins anew with the second day, and with each opening after it.
bool BattlePassEventShopDecorator::isDue() const {
    auto now = DateTimeProvider::now();
    if (battlePass_->endDateTime() - now < quietEnd) return false;
    auto prefs = D::i<IPersistentPrefs>();
    int counter = prefs->getInt(showCounterKey, 0);
    if (UserProfileController::profile().isPurchaser()) return counter % 2 == 0;
    auto today = std::chrono::floor<std::chrono::days>(now);
    auto first = StoredMoment::date(lastShowedShopKey, now);
    // The start of the day is stored, not the hour: after a first opening at 18:00, one at 00:05
    // the next night already counts as a day later.
    if (!first) prefs->setString(lastShowedShopKey, toText(DateTime(today)));
    if (!first || now - *first < std::chrono::days(1)) return counter < 1;
    prefs->setInt(showCounterKey, 0);
    return true;
}

// Once the shop has laid out its packs.
Steplet BattlePassEventShopDecorator::show() {
    AssetReference reference(card);
    co_yield reference.loadAssetAsyncSteplet();
    auto blueprint = reference.asset<SceneNode>();
    auto shelf = std::ranges::find_if(shop_->shopTiers, [](auto& tier) { return tier->isActive(); });
    if (!blueprint) co_return;
    // Without an active shelf the card goes straight into the scrolled list, and no pack is
    // hidden.
    card_ = instantiate(blueprint, shelf == shop_->shopTiers.end() ? shop_->scroll->content->node() : *shelf);
    card_->get<Button>()->onClick.add({this, &BattlePassEventShopDecorator::onGetButtonClick});
    card_->toFirst();
    Tween::scale(card_, 1, 0.3).from(0).ease(Ease::OutBack).realTime();
    if (shelf == shop_->shopTiers.end()) co_return;
    constexpr double layingOut = 0.1; // seconds
    co_yield RealSeconds{layingOut};
    // The player may have asked for more offers during the wait, and the card has then left the
    // shelf. With fewer than three children, hiding one would leave no pack beside the card.
    if (card_->parent() != *shelf || card_->parent()->childCount() < 3) co_return;
    displaced_ = card_->parent()->child(1);
    displaced_->setActive(false);
}

void BattlePassEventShopDecorator::onMoreOffers(Ref<SceneNode>) {
    if (displaced_) displaced_->setActive(true);
    // The list can be opened while the card is still loading.
    if (!card_) return;
    card_->setParent(shop_->scroll->content->node(), Keep::Local);
    card_->toFirst();
}

void BattlePassEventShopDecorator::onResumed(Ref<Popup>) {
    if (battlePass_->isGoldStatus()) shop_->closePopup();
}

void BattlePassEventShopDecorator::onGetButtonClick() { battlePass_->openEventPopup(ticketPopupName); }

}
