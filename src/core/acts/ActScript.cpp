/*
 * Moves through the acts by one call of play() a frame: step the act at work, or wait for the next
 * to be ready and seen, then begin it.
 */
#include "core/acts/ActScript.h"

#include "engine/scene/Time.h"

namespace game {

void ActScript::play() {
    ++frame_;
    // An act begun in frame 10 that lasts 2 gets step(1) and step(2); the next can begin in frame
    // 13.
    if (next_ > 0 && frame_ - begun_ <= acts_[next_ - 1]->lasting())
        return acts_[next_ - 1]->step(frame_ - begun_);
    if (next_ == acts_.size()) return;
    Act& act = *acts_[next_];
    if (!act.obstacle().empty()) {
        // A returning obstacle restarts the time to look.
        readySince_ = -1;
        return;
    }
    if (readySince_ < 0) readySince_ = Time::real();
    if (isSeen_ && Time::real() - readySince_ < act.sight()) return;
    readySince_ = -1;
    act.checkChoices();
    act.begin();
    ++next_;
    begun_ = frame_;
}

bool ActScript::isPlayed() const {
    // May hold before lasting() is over, as reaching() can be shorter.
    return !acts_.empty() && next_ == acts_.size() && frame_ - begun_ >= acts_.back()->reaching();
}

std::string ActScript::obstacle() const {
    bool isBusy = next_ > 0 && frame_ - begun_ <= acts_[next_ - 1]->lasting();
    return isBusy || next_ == acts_.size() ? "" : acts_[next_]->obstacle();
}

std::string ActScript::rest() const {
    if (next_ == acts_.size()) return "";
    std::string obstacle = acts_[next_]->obstacle();
    return acts_[next_]->text() + " wasn't done: " + (obstacle.empty() ? "the game ended first" : obstacle);
}

}
