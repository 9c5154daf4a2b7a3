/*
 * Places a gift on a progress bar for each reward of an event and opens those that were taken.
 * show() comes first, as it sets the event and makes the gifts that growFrom() and open() work
 * with.
 */
#include "live/events/framework/EventGiftsBar.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(EventGiftsBar) {
    d.base<Scriptlet>();
    d.field("bar", &EventGiftsBar::bar);
    d.field("gift", &EventGiftsBar::gift);
}

void EventGiftsBar::show(const Ref<SinglePlayerEventWithSubTargets>& event) {
    event_ = event;
    bar->setMaxValue(event->maxProgress());
    bar->setCurrentAbsoluteValue(std::max(0, event->levelsProgress()));
    for (auto& reward : event->subRewards) {
        // One gift per mark, made at the first call and used again later. Two rewards at the same
        // mark share it.
        auto& own = gifts_[reward.levelProgress];
        if (!own) own = instantiate(gift, gift->parent());
        // Divided as floats, as whole numbers would give 0 below the maximum. Mark 5 of 20 gives
        // 0.25, and with both anchors there the gift sits at a quarter of its parent's width.
        float share = float(reward.levelProgress) / float(event->maxProgress());
        auto rect = own->get<UiRect>();
        rect->setAnchorMin({share, 0.5f});
        rect->setAnchorMax({share, 0.5f});
        rect->setAnchoredPosition({0, 8});
        own->setActive(true);
        // The mark that was rewarded last counts as taken too.
        bool isTaken = reward.levelProgress <= event->lastRewardedLevel();
        own->child("Closed")->setActive(!isTaken);
        own->child("Open")->setActive(isTaken);
    }
}

void EventGiftsBar::growFrom(int progress) {
    bar->animateInAbsoluteValues(progress, std::max(0, event_->levelsProgress()));
}

Ref<SceneNode> EventGiftsBar::open(int mark) {
    // The mark must be one that show() has placed, since the lookup itself would only add an empty
    // entry.
    auto& own = gifts_[mark];
    own->child("Closed")->setActive(false);
    own->child("Open")->setActive(true);
    Tween::scale(own, 1, 0.4).from(1.5f).ease(Ease::OutBack).realTime();
    return own;
}

}
