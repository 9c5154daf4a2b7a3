#include "live/events/battlepass/BattlePassFocusUpdateController.h"

#include "engine/device/Input.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(BattlePassFocusUpdateController) {
    d.base<Scriptlet>();
    d.field("scrollRect", &BattlePassFocusUpdateController::scrollRect);
}

void BattlePassFocusUpdateController::updateFocus(Vec2 position, double seconds, Action<> done) {
    Tween::cancelAll(node());
    if (seconds <= 0) {
        scrollRect->setPosition(position);
        return done();
    }
    Vec2 from = scrollRect->position();
    auto move = [this, from, position](float share) {
        if (Input::touches().empty()) scrollRect->setPosition(from + (position - from) * share);
    };
    Tween::value(node(), 0, 1, seconds, {this, move})
        .ease(Ease::InOutSine)
        .realTime()
        .onComplete(std::move(done));
}

}
