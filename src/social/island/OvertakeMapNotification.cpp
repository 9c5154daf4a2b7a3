/*
 * Pops up a notice with a randomly chosen sentence for the level, then shrinks it after shownFor,
 * or sooner once hide() sets the flag that show() checks.
 */
#include "social/island/OvertakeMapNotification.h"

#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "social/letters/OneOfTexts.h"

namespace game {

DESCRIBE(OvertakeMapNotification) {
    d.base<Scriptlet>();
    d.field("label", &OvertakeMapNotification::label);
    d.call("hide", &OvertakeMapNotification::hide);
}

Steplet OvertakeMapNotification::show(int level) {
    label->text = text_ = Text::format(oneOfTexts("social_overtake_level"), level);
    isOver_ = false;
    Tween::scale(node(), 1, 0.25).from(0.f).ease(Ease::OutBack);
    for (double end = Time::now() + shownFor; !isOver_ && Time::now() < end;) co_yield nullptr;
    Tween::scale(node(), 0.f, 0.15);
    // Keeps show() running until the shrinking is over.
    co_yield Seconds{0.15};
}

}
