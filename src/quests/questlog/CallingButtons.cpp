/*
 * Picks one of two buttons in each frame, makes it breathe, and lets it hop once when the player
 * has been idle for 5 seconds.
 */
#include "quests/questlog/CallingButtons.h"

#include "engine/device/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(CallingButtons) {
    d.base<Scriptlet>();
    d.field("tasks", &CallingButtons::tasks);
    d.field("play", &CallingButtons::play);
    d.field("tasksButton", &CallingButtons::tasksButton);
}

void CallingButtons::onStart() { lastTouch_ = Time::now(); }

void CallingButtons::onFrame() {
    constexpr double breath = 1.2, patience = 5; // seconds
    constexpr float growth = 0.06f, hop = 26;
    auto& caller = tasksButton->isCalling() ? tasks : play;
    if (!caller_) lastTouch_ = Time::now(); // the lobby has just opened: nothing has its place yet
    if (caller != caller_) {
        // The former caller may be caught in mid-breath and is eased back to its normal size.
        if (caller_) Tween::scale(caller_, 1, 0.2);
        caller_ = caller;
        since_ = Time::now();
    }
    // Runs from 0 to 1 and back in 1.2 seconds: after 0.6 the scale is 1.06.
    float share =
        0.5f - 0.5f * std::cos(float((Time::now() - since_) / breath) * 2 * std::numbers::pi_v<float>);
    caller_->setLocalScale({1 + growth * share, 1 + growth * share, 1});

    // A stopped clock counts as a touch, so patience starts anew after it.
    if (Input::isDown() || Time::scale() == 0) lastTouch_ = Time::now(), hasHopped_ = false;
    // The exchange is reached only when patience has run out; it lets the first such frame through
    // and blocks the rest until the next touch.
    if (Time::now() - lastTouch_ < patience || std::exchange(hasHopped_, true)) return;
    Tween::moveLocalY(caller_, caller_->localPosition().y + hop, 0.16).ease(Ease::OutQuad).pingPong(1);
}

}
