/*
 * Fades a row and flattens it, then switches it off and tells the caller.
 */
#include "quests/questlog/QuestTemplate.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(QuestTemplate) {
    d.base<Scriptlet>();
    d.field("heading", &QuestTemplate::heading);
    d.field("abandonButton", &QuestTemplate::abandonButton);
}

void QuestTemplate::applyDisappearAnimation(Action<> onEnd) {
    constexpr double closing = 0.25;
    // Both tweens run in real time and last equally long, so the row has faded out when the
    // flattening ends.
    Tween::alpha(node(), 0, closing).realTime();
    Tween::scaleY(node(), 0.3f, closing).ease(Ease::InQuad).realTime().onComplete({this, [this, onEnd] {
                                                                                       // Inactive before onEnd, so a caller that measures
                                                                                       // the active rows no longer counts this one.
                                                                                       node()->setActive(
                                                                                           false);
                                                                                       onEnd();
                                                                                   }});
}

}
