/*
 * Gives a racer points by the clock. The constructor makes up for the time since the start by
 * adding points to the player data itself. Later the timer reports each due point through onPoint_
 * and leaves the score to that callback.
 */
#include "live/events/skyrace/SkyRaceTimerBot.h"

#include "core/steplets/DateTimeProvider.h"

namespace game {

SkyRaceTimerBot::SkyRaceTimerBot(std::shared_ptr<SkyRacePlayerData> playerData, int addScoreInterval,
                                 Intervals special, Action<SkyRaceTimerBot*> onPoint)
    : playerData_(std::move(playerData)), addScoreInterval_(addScoreInterval), special_(std::move(special)),
      onPoint_(std::move(onPoint)), intervalStart_(playerData_->startTime) {
    timer_->timeOutEvent().add([this](ITimer* timer) { onTimeOut(timer); });
    // The interval is added before the score changes, as it belongs to the old score. Started 150
    // seconds ago with 60 for each point, it gets two, and 30 seconds remain.
    for (; !playerData_->isAtTarget() && isDue(); playerData_->addScore(1)) intervalStart_ += interval();
}

std::chrono::seconds SkyRaceTimerBot::interval() const {
    auto special = special_.find(playerData_->playerScore());
    // At least a second, since with 0 the loops over isDue would never end.
    return std::chrono::seconds(std::max(1, special == special_.end() ? addScoreInterval_ : special->second));
}

// Whoever sets the clock back doesn't wait longer for it.
bool SkyRaceTimerBot::isDue() {
    auto now = DateTimeProvider::now();
    intervalStart_ = std::min(intervalStart_, now);
    return intervalStart_ + interval() <= now;
}

void SkyRaceTimerBot::startBotTimer() {
    isRunning_ = true;
    auto left = intervalStart_ + interval() - DateTimeProvider::now();
    timer_->beginCount(double(std::chrono::ceil<std::chrono::seconds>(left).count()));
}

void SkyRaceTimerBot::stopBotTimer() {
    isRunning_ = false;
    timer_->endCount();
}

// The device may have slept for hours.
void SkyRaceTimerBot::onTimeOut(ITimer*) {
    // Asked again for each point, because the callback may stop the bot.
    while (isRunning_ && isDue()) {
        intervalStart_ += interval();
        onPoint_(this);
    }
    if (isRunning_) startBotTimer();
}

}
