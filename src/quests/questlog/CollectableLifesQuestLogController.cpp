/*
 * Puts a row into the quest log for each spare life the player holds and trades a taken one for a
 * real life. addCollectableLifes() fills currentTemplates_, which from then on decides which rows
 * may still be clicked. A click goes through onTakeButtonClicked() to take(), the refresh event to
 * onBonusTimeOut(), and both let rows vanish through hide(). Rows leave the list before their
 * animation starts, so none is handled twice.
 */
#include "quests/questlog/CollectableLifesQuestLogController.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Resources.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "quests/questlog/BonusRefresher.h"
#include "quests/questlog/UIQuestLogWindowExtended.h"
#include "ui/popups/Popup.h"

namespace game {

DESCRIBE(CollectableLifesQuestLogController) {
    d.base<Scriptlet>();
    d.field("questLog", &CollectableLifesQuestLogController::questLog);
    d.field("template", &CollectableLifesQuestLogController::original);
}

// A missing wallet counts as full, so a click leads to giveLife(), which dereferences that wallet,
// only when there is one.
static bool isLifeAtMax() {
    auto life = PlayerWallet::of(Resources::lifeResourceName);
    return !life || life->balance() >= life->incrementalMaxValue();
}

int CollectableLifesQuestLogController::count() {
    auto lives = PlayerWallet::of(Resources::collectableLifeResourceName);
    return lives && D::i<BonusRefresher>() ? lives->balance() : 0;
}

void CollectableLifesQuestLogController::addCollectableLifes() {
    auto refresher = D::i<BonusRefresher>();
    if (!refresher) return;
    listen(refresher->refreshEvent, {this, &CollectableLifesQuestLogController::onBonusTimeOut});
    for (int i = 0; i < count(); ++i) {
        auto row = instantiate(original, questLog->layoutGroup->node())->get<LifeQuestTemplate>();
        row->node()->setActive(true);
        row->initLifeQuest(refresher->timer);
        row->takeButtonClicked.add({this, &CollectableLifesQuestLogController::onTakeButtonClicked});
        currentTemplates_.push_back(row);
    }
}

void CollectableLifesQuestLogController::onTakeButtonClicked(const Ref<LifeQuestTemplate>& row) {
    // A row that is already vanishing has left the list, so another click on it does nothing.
    if (questLog->isDoingSomething() || !std::ranges::count(currentTemplates_, row)) return;
    isLifeAtMax() ? row->onLifeAtMax() : void(startSteplet(take(row)));
}

void CollectableLifesQuestLogController::giveLife(const Ref<LifeQuestTemplate>& row) {
    auto life = std::make_shared<ProductModel>(0, Resources::collectableLifeResourceName);
    // The spare's -1 and the life's +1 belong to one product, so neither is booked without the
    // other being part of it.
    life->inGameCurrencyModifications = {UDModification::createUDModification<ResourceModel>(
        Resources::collectableLifeResourceName, ResourceUserData::valueFieldName, {.delta = -1})};
    life->setModifications(PlayerWallet::of(Resources::lifeResourceName)->createModificationByValue(1));
    RewardAnimatedPurchase::play(life, FlyingRewardAnimation::picturesIn(row->life->node()), {});
}

Steplet CollectableLifesQuestLogController::take(Ref<LifeQuestTemplate> row) {
    Lock busy = questLog->lock();
    std::erase(currentTemplates_, row);
    giveLife(row);
    co_yield hide(Rows(1, row));
    busy.release();
    // The life just given may have been the last that fits; the rows still there could then only
    // refuse.
    if (isLifeAtMax()) questLog->popup->onCloseButton();
}

void CollectableLifesQuestLogController::onBonusTimeOut() {
    if (!currentTemplates_.empty()) startSteplet(hide(std::exchange(currentTemplates_, {})));
}

Steplet CollectableLifesQuestLogController::hide(Rows rows) {
    for (auto& row : rows) row->applyDisappearAnimation();
    // Looks again each frame until no row has an active node. The list closes its gaps only after
    // that, and a row that is gone by then counts as finished.
    while (std::ranges::any_of(rows, [](auto& row) { return row && row->node()->isActive(); }))
        co_yield nullptr;
    co_yield questLog->collapseQuests();
}

}
