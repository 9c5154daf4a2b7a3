/*
 * Counts the time the player leaves the board alone; two clocks run side by side, one for the hint
 * and one for the wind, and both start again as soon as count hears of activity.
 */
#include "level/session/IdleTime.h"

#include "engine/scene/Time.h"
#include "level/session/WindAnimation.h"
#include "models/catalogue/LvlModel.h"

namespace game {

DESCRIBE(IdleTime) { d.base<Scriptlet>(); }

void IdleTime::count(bool isIdle) {
    idleTime_ = isIdle ? idleTime_ + Time::delta() : 0;
    bool isHintDue = idleTime_ > hintDelay && !hints_.isLocked();
    if (std::exchange(isHintShown_, isHintDue) != isHintDue) hintDue.raise(isHintDue);
    calmTime_ = isIdle ? calmTime_ + Time::delta() : 0;
    // With the defaults the wind blows after 3 seconds, and from 5 on the shown hint keeps it
    // away.
    if (calmTime_ > windAnimDelay && !isHintShown_) playWindAnimation();
}

void IdleTime::playWindAnimation() {
    calmTime_ = 0;
    if (session_->currentLvl()->inGame()->windAnimation) startSteplet(blowWind());
}

// It ends as soon as something else moves.
Steplet IdleTime::blowWind() {
    WindAnimation wind(*session_->grid(), session_->currentLvl()->inGame()->windAnimation);
    while (session_->currentGameResult() == GameResult::unknown && wind.step()) {
        co_yield Seconds{windWaitTime};
        if (!session_->isUserInterventionAwaiting() || session_->canSomethingHappen()) co_return;
    }
}

}
