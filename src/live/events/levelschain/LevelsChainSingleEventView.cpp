/*
 * Builds the map as the player saw it last and then brings it up to the present. init() has to
 * come first, because it sets the event, the shown progress and the figure's point, from which the
 * other methods go on. showWinAnimation() turns the newly won points and showMoveAnimation() walks
 * the figure after them, both up to the event's levelsProgress().
 */
#include "live/events/levelschain/LevelsChainSingleEventView.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(LevelsChainSingleEventView) {
    using V = LevelsChainSingleEventView;
    d.base<Scriptlet>();
    d.field("pointsForLevel", &V::pointsForLevel);
    d.field("start", &V::start);
    d.field("player", &V::player);
    d.field("rewardTemplate", &V::rewardTemplate);
    d.field("timerView", &V::timerView);
    d.field("playKey", &V::playKey).tag("names", "texts");
}

void LevelsChainSingleEventView::onCreate() {
    SceneComponentProvider::registerComponent<LevelsChainSingleEventView>(this);
}

Vec2 LevelsChainSingleEventView::placeOf(int point) const {
    Vec3 place = pointsForLevel[size_t(point)]->node()->localPosition();
    return {place.x, place.y};
}

Vec2 LevelsChainSingleEventView::standsAt(int point) const {
    return point < 0 ? start : placeOf(point) + pointsForLevel[size_t(point)]->playerPosition;
}

void LevelsChainSingleEventView::init(const Ref<LevelsChainSingleEvent>& event) {
    event_ = event;
    lastProgress_ = event->lastShownLevel();
    timerView->init(event->timer());
    // With 3 levels shown, points 0, 1 and 2 are won; with -1 none is.
    for (int i = 0; i < int(pointsForLevel.size()); ++i) pointsForLevel[size_t(i)]->show(i < lastProgress_);
    addGifts();
    // The figure stands at the level to be played next: after 3 wins at point 3. With 10 points
    // and 10 wins it stays at 9, and -1 leaves it at the start.
    stands_ = std::min(lastProgress_, int(pointsForLevel.size()) - 1);
    for (int i = 0; i < stands_; ++i) player->leavePrints(standsAt(i), standsAt(i + 1));
    player->stand(standsAt(stands_));
}

void LevelsChainSingleEventView::addGifts() {
    bool isNext = true;
    for (auto& reward : event_->subRewards) {
        // Marks count won levels from 1, points from 0: mark 3 lies at point 2. A mark of 0 wraps
        // round to a huge number and is passed over by the size check below.
        size_t point = size_t(reward.levelProgress) - 1;
        if (reward.levelProgress <= event_->lastRewardedLevel() || point >= pointsForLevel.size()) continue;
        auto gift = instantiate(rewardTemplate->node(), rewardTemplate->node()->parent())->get<EventGift>();
        Vec2 place = placeOf(int(point)) + pointsForLevel[point]->rewardPosition;
        gift->node()->setLocalPosition({place.x, place.y, 0});
        gift->node()->setActive(true);
        // Only the first gift that is still to be had gets true.
        gift->show(reward.product(), std::exchange(isNext, false), pointsForLevel[point]->rewardAside);
        gifts_[reward.levelProgress] = gift;
    }
}

Steplet LevelsChainSingleEventView::showWinAnimation() {
    // A first visit has -1, hence the 0. From 3 shown to 5 won, points 3 and 4 change one after
    // the other.
    for (int i = std::max(0, lastProgress_); i < event_->levelsProgress() && i < int(pointsForLevel.size());
         ++i) {
        pointsForLevel[size_t(i)]->animate();
        co_yield Seconds{0.7};
    }
}

// After the last level it stays where it is.
Steplet LevelsChainSingleEventView::showMoveAnimation() {
    int target = std::min(event_->levelsProgress(), int(pointsForLevel.size()) - 1);
    while (stands_ < target) {
        // One leg at a time, so the figure touches each point between; stands_ goes up only when a
        // leg is done.
        co_yield player->go(standsAt(stands_), standsAt(stands_ + 1));
        ++stands_;
    }
}

void LevelsChainSingleEventView::setActiveLevel(Action<> play) {
    size_t next = size_t(event_->levelsProgress());
    // When all points are won there is none to tap.
    if (next < pointsForLevel.size()) pointsForLevel[next]->setClickAction(std::move(play));
}

// The next one then says what is in it.
void LevelsChainSingleEventView::openGift(int mark) {
    auto gift = gifts_.find(mark);
    if (gift == gifts_.end()) return;
    gift->second->openIt();
    auto next = std::next(gift);
    // The map is sorted by mark, so this is the next gift on the way. The bubble is toggled only
    // if closed, as toggling an open one would hide it.
    if (next != gifts_.end() && !next->second->bubble->isActive()) next->second->toggleBubble();
}

}
