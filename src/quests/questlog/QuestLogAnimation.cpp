/*
 * Exposes the name by which QuestLogAnimationController finds an effect.
 */
#include "quests/questlog/QuestLogAnimation.h"

namespace game {

DESCRIBE(QuestLogAnimation) {
    d.base<Scriptlet>();
    d.field("animationName", &QuestLogAnimation::animationName);
}

}
