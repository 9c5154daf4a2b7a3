/*
 * Moves the chosen nodes under the step's own node while it runs, and puts them back when it
 * completes. lifted_ remembers the parent and position of each.
 */
#include "live/events/framework/AccentSceneNodeTutorial.h"

namespace game {

DESCRIBE(AccentSceneNodeTutorial) { d.base<ClickableSceneNodeTutorial>(); }
DESCRIBE(AccentTutorialWithDifferentButtons) {
    d.base<AccentSceneNodeTutorial>();
    d.field("buttonObjects", &AccentTutorialWithDifferentButtons::buttonObjects);
}

void AccentSceneNodeTutorial::startTutorial() {
    node()->setActive(true);
    for (size_t i = accentSceneNodes.size(); i-- > 0;) {
        auto object = accentSceneNodes[i];
        if (!object) continue;
        lifted_.push_back({object, object->parent(), object->siblingIndex()});
        object->setParent(node());
    }
    ClickableSceneNodeTutorial::startTutorial();
}

void AccentSceneNodeTutorial::completeTutorial() {
    // They return in the reverse order of lifting, so that each index fits again. Of neighbours at
    // 2 and 3, listed so, 3 is lifted first and 2 goes back first.
    for (; !lifted_.empty(); lifted_.pop_back()) {
        auto& [object, parent, siblingIndex] = lifted_.back();
        if (!object || !parent) continue;
        object->setParent(parent);
        object->setSiblingIndex(siblingIndex);
    }
    node()->setActive(false);
    ClickableSceneNodeTutorial::completeTutorial();
}

}
