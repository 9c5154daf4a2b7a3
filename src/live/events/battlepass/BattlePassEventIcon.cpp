/*
 * Draws the voyage's state on the icon and lets newly won miles float up from it. updateView sets
 * the ticket, the waiting sign and the bar from the event; progressChanged runs the label's
 * animation over several frames.
 */
#include "live/events/battlepass/BattlePassEventIcon.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(BattlePassEventIcon) {
    d.base<BaseSinglePlayerEventIcon>();
    d.field("goldTicket", &BattlePassEventIcon::goldTicket);
    d.field("episodeCompleted", &BattlePassEventIcon::episodeCompleted);
    d.field("score", &BattlePassEventIcon::score);
    d.field("scoreLabel", &BattlePassEventIcon::scoreLabel);
}

void BattlePassEventIcon::updateView() {
    auto voyage = singleEvent().as<BattlePassEvent>();
    goldTicket.setStatus(voyage->isGoldStatus());
    episodeCompleted.setStatus(voyage->needToCompleteStage() || !voyage->isAllAvailableRewardsReceived());
    progressBarController->setMaxValue(voyage->maxProgress());
    // With a maxProgress of 100, 130 miles give 100, and 0 miles hide the bar.
    int miles =
        voyage->isAllStagesCompleted() ? 1 : std::clamp(voyage->levelsProgress(), 0, voyage->maxProgress());
    progressBarController->setCurrentAbsoluteValue(miles);
    progressBarController->node()->setActive(miles > 0); // also at the end, where none are counted
}

Steplet BattlePassEventIcon::progressChanged(int) {
    auto voyage = singleEvent().as<BattlePassEvent>();
    int miles = voyage->curProgress();
    if (miles < 1) co_return;
    // The miles were read before this call, so the label keeps its number whatever the event
    // changes here.
    voyage->afterShowProgress();
    scoreLabel->text = "+" + Text::toText(miles);
    constexpr float way = 40;
    constexpr double time = 0.9; // seconds
    auto start = score->localPosition();
    score->setActive(true);
    Tween::moveLocalY(score, start.y + way, time).ease(Ease::OutQuad).realTime();
    // The fade waits 0.54 seconds and takes 0.36, so it ends together with the rise.
    Tween::alpha(score, 0, time * 0.4).from(1).delay(time * 0.6).realTime();
    co_yield RealSeconds{time};
    score->setActive(false);
    // Otherwise the next gain would start 40 units higher.
    score->setLocalPosition(start);
}

}
