#include "live/events/collect/CollectSinglePlayerEventMainPopup.h"

#include "core/i18n/Localization.h"
#include "engine/base/Awaited.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "lobby/panels/PopupRewardObject.h"
#include "ui/view/SpineRandomAnimationBehaviour.h"

namespace game {

DESCRIBE(CollectSinglePlayerEventMainPopup) {
    using P = CollectSinglePlayerEventMainPopup;
    d.base<SinglePlayerEventMainPopup>();
    d.field("gifts", &P::gifts);
    d.field("elementConverters", &P::elementConverters);
    d.field("orderBlueprint", &P::orderBlueprint);
    d.field("places", &P::places);
    d.field("buttonText", &P::buttonText);
    d.field("makeKey", &P::makeKey).tag("names", "texts");
    d.field("hintsWait", &P::hintsWait);
    d.field("hintPopupName", &P::hintPopupName).tag("names", "popups");
    d.field("rewardBlueprint", &P::rewardBlueprint);
    d.field("gold", &P::gold);
    d.field("hintController", &P::hintController);
    d.call("OnConvertButtonClick", &P::onConvertButtonClick);
}

void CollectSinglePlayerEventMainPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    collectEvent_ = singleEvent().as<CollectSinglePlayerEvent>();
    if (!collectEvent_) return;
    gifts->show(collectEvent_);
    hintController->setup(collectEvent_);
    addOrderViews();
    showStock();
    showButton();
}

void CollectSinglePlayerEventMainPopup::onPopupAppeared() {
    SinglePlayerEventMainPopup::onPopupAppeared();
    if (collectEvent_) keepBusy(updatePopup());
}

void CollectSinglePlayerEventMainPopup::onInfoButtonClick() {
    if (!isBusy()) SinglePlayerEventMainPopup::onInfoButtonClick();
}

// Visitors stand in the order of their orders; who has a view already walks to his place.
void CollectSinglePlayerEventMainPopup::addOrderViews() {
    while (!collectEvent_->isFinished() && collectEvent_->activateNewOrder() >= 0) {
    }
    std::erase_if(orderViews_, [](auto& view) { return !view; }); // who has left
    auto& orders = collectEvent_->activeOrders();
    std::vector<Ref<CollectEventOrderView>> views;
    for (size_t i = 0; i < orders.size() && i < places.size(); ++i) {
        auto own = std::ranges::find(orderViews_, orders[i], [](auto& view) { return view->order(); });
        if (own != orderViews_.end()) {
            views.push_back(*own);
            Tween::move((*own)->node(), places[i]->position(), 0.4).ease(Ease::OutQuad).realTime();
            continue;
        }
        auto node = instantiate(orderBlueprint, orderBlueprint->parent());
        node->setActive(true);
        node->setPosition(places[i]->position());
        auto view = node->get<CollectEventOrderView>();
        auto others = orderViews_;
        others.insert(others.end(), views.begin(), views.end());
        view->customize(orders[i], *collectEvent_, others);
        views.push_back(view);
        if (!orderViews_.empty()) Tween::alpha(node, 1, 0.5).from(0).realTime();
    }
    orderViews_ = std::move(views);
}

std::map<std::string, int> CollectSinglePlayerEventMainPopup::stock() const {
    std::map<std::string, int> stock;
    for (auto& element : collectEvent_->collectedData()) stock[element.view] = element.converted;
    return stock;
}

void CollectSinglePlayerEventMainPopup::showStock() {
    auto there = stock();
    for (auto& view : orderViews_) view->updateView(there);
    for (auto& converter : elementConverters)
        for (auto& element : collectEvent_->collectedData())
            if (element.view == converter->node()->name) converter->updateView(element);
}

// Once all is handed out, not in between.
void CollectSinglePlayerEventMainPopup::showButton() {
    buttonText->text = canMake() ? Localization::get(makeKey) : playLabel();
}

bool CollectSinglePlayerEventMainPopup::canMake() const {
    return std::ranges::any_of(collectEvent_->collectedData(), [&](auto& element) {
        return collectEvent_->isConvertationPossible(element.view) && collectEvent_->missing(element.view);
    });
}

void CollectSinglePlayerEventMainPopup::onConvertButtonClick() {
    if (isBusy()) return;
    if (!collectEvent_ || collectEvent_->isFinished()) return onCloseButton();
    if (canMake())
        keepBusy(convert());
    else if (collectEvent_->isHintPopupWanted())
        openCustomPopupByName(hintPopupName);
    else
        onPlayButtonClicked();
}

Steplet CollectSinglePlayerEventMainPopup::convert() {
    addOrderViews(); // somebody may have left as another window came
    std::vector<Steplet> running;
    for (auto& converter : elementConverters) {
        std::string view = converter->node()->name;
        int made = collectEvent_->convertCollectedTargets(view, collectEvent_->missing(view));
        if (!made) continue;
        auto element = std::ranges::find(collectEvent_->collectedData(), view, &CollectedElementInfo::view);
        running.push_back(converter->convert(made, *element));
        converter->startSteplet(running.back());
    }
    auto character = running.empty() ? nullptr : node()->inChildren<SpineRandomAnimationBehaviour>();
    if (character) character->showShakeAnim = true;
    for (auto& one : running) co_yield one;
    co_yield handOut();
    co_yield updatePopup();
}

Steplet CollectSinglePlayerEventMainPopup::handOut() {
    constexpr double seconds = 0.4;
    auto there = stock();
    bool isAnyInTheAir = false;
    for (auto& view : orderViews_)
        for (auto& [kind, thing] : view->getsNow(there)) {
            auto converter =
                std::ranges::find(elementConverters, kind, [](auto& one) { return one->node()->name; });
            if (converter == elementConverters.end() || !(*converter)->drop) continue;
            auto drop = instantiate((*converter)->drop, node());
            drop->setPosition((*converter)->node()->position());
            drop->setActive(true);
            Tween::move(drop, thing->position(), seconds).ease(Ease::InOutQuad).realTime().onComplete([drop] {
                destroy(drop);
            });
            isAnyInTheAir = true;
        }
    if (isAnyInTheAir) co_yield RealSeconds{seconds};
}

Steplet CollectSinglePlayerEventMainPopup::updatePopup() {
    addOrderViews(); // somebody may have left as another window came
    showStock();
    while (true) {
        if (collectEvent_->needToReward()) {
            co_yield showGold();
            while (flight_ && flight_->isActive()) co_yield nullptr;
            int before = collectEvent_->lastRewardedLevel();
            co_yield giveReward();
            if (collectEvent_->lastRewardedLevel() == before) break; // it can't be paid now
            continue;
        }
        int index = 0, all = int(orderViews_.size());
        while (index < all && !collectEvent_->orderCanBeCompletedImmediately(index)) ++index;
        if (index == all || collectEvent_->isFinished()) break;
        co_yield completeOrder(index);
    }
    co_yield showGold();
    showStock();
    showButton();
    if (collectEvent_->isFinished()) closeSoon();
    if (!isOver() && (canMake() || !hintsWait)) hintController->run();
}

Steplet CollectSinglePlayerEventMainPopup::completeOrder(int index) {
    auto view = orderViews_[size_t(index)];
    if (!view->order()->isMissed()) co_yield view->complete();
    int before = collectEvent_->levelsProgress();
    auto purse = FlyingRewardDestination::container()->getDestination("gold");
    if (purse && !paid_) counter_ = purse->freeze();
    paid_ += collectEvent_->completeOrder(index);
    gifts->growFrom(before);
    view->leave();
    co_yield RealSeconds{0.3};
    addOrderViews();
    co_yield RealSeconds{0.5};
    showStock();
}

Steplet CollectSinglePlayerEventMainPopup::showGold() {
    constexpr double seconds = 0.9; // long enough to read
    if (!paid_) co_return;
    if (heap_) destroy(heap_); // another window had covered it
    heap_ = instantiate(gold, gold->parent());
    heap_->setActive(true);
    heap_->inChildren<Label>()->text = "+" + Text::toText(paid_);
    Tween::scale(heap_, 1, 0.3).from(0.2f).ease(Ease::OutBack).realTime();
    co_yield RealSeconds{seconds};
    paid_ = 0;
    flight_ = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(std::exchange(heap_, {})));
    flight_->play();
    counter_.release();
}

Steplet CollectSinglePlayerEventMainPopup::giveReward() {
    int mark = collectEvent_->dueReward()->levelProgress;
    auto reward = PopupRewardObject::create(rewardBlueprint, node(), collectEvent_->dueReward()->product());
    if (!collectEvent_->receiveCurrentReward()) {
        destroy(reward->node());
        co_return;
    }
    auto gift = gifts->open(mark);
    auto place = SceneNode::create("Place", node());
    Awaited<> end;
    reward->show(end, place);
    co_yield end;
}

// The player sees what he has, also when nothing has flown there.
void CollectSinglePlayerEventMainPopup::onDestroy() {
    counter_.release();
    SinglePlayerEventMainPopup::onDestroy();
}

}
