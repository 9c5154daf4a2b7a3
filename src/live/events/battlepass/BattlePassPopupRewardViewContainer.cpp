#include "live/events/battlepass/BattlePassPopupRewardViewContainer.h"

namespace game {

DESCRIBE(BattlePassPopupRewardViewContainer) {
    using C = BattlePassPopupRewardViewContainer;
    d.base<Scriptlet>();
    d.field("goldView", &C::goldView);
    d.field("view", &C::view);
    d.field("stageIndexText", &C::stageIndexText);
    d.field("completedObjects", &C::completedObjects);
    d.field("stop", &C::stop);
    d.field("lastStop", &C::lastStop);
}

void BattlePassPopupRewardViewContainer::init(const Ref<BattlePassEvent>& event, int index) {
    event_ = event;
    index_ = index;
    stageIndexText->text = index ? Text::toText(index) : "";
    bool isLast = index == event->stagesCount();
    stop->setActive(!isLast);
    lastStop->setActive(isLast);
    for (bool isGold : {false, true}) {
        auto product = event->rewardProduct(index, isGold);
        viewOf(isGold)->node()->setActive(bool(product));
        if (!product) continue;
        viewOf(isGold)->init(product, index, isGold);
        for (auto& button : {viewOf(isGold)->receiveRewardButton, viewOf(isGold)->takeButton})
            button->onClick.add({this, [this, isGold] { rewardClicked.raise(index_, isGold); }});
    }
    updateContainer();
}

void BattlePassPopupRewardViewContainer::updateContainer() {
    using State = BattlePassPopupRewardView::State;
    completedObjects.setStatus(event_->currentStageIndex() >= index_);
    for (bool isGold : {false, true})
        if (viewOf(isGold)->product())
            viewOf(isGold)->updateView(event_->isRewardReceived(index_, isGold)      ? State::Received
                                       : isGold && !event_->isGoldStatus()           ? State::Locked
                                       : event_->rewardCanBeReceived(index_, isGold) ? State::Ready
                                                                                     : State::Ahead);
}

}
