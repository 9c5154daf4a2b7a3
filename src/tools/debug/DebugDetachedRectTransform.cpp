/*
 * Moves a tool's node from the panel to the root of its tree and back. detach() remembers the old
 * parent, which also marks the tool as detached, so a second call does nothing; restoreParent()
 * takes it out again.
 */
#include "tools/debug/DebugDetachedRectTransform.h"

namespace game {

DESCRIBE(DebugDetachedRectTransform) {
    d.base<DetachedRectTransform>();
    d.field("destroySelfButton", &DebugDetachedRectTransform::destroySelfButton);
}

void DebugDetachedRectTransform::onCreate() {
    if (!destroySelfButton) return;
    destroySelfButton->node()->setActive(false);
    destroySelfButton->onClick.clear();
    destroySelfButton->onClick.add({this, &DebugDetachedRectTransform::restoreParent});
}

void DebugDetachedRectTransform::detach() {
    if (!objectToDetach || previousParent_) return;
    if (destroySelfButton) destroySelfButton->node()->setActive(true);
    auto thing = objectToDetach->node();
    if (!draggable_) draggable_ = thing->add<DraggableRectTransform>();
    previousParent_ = thing->parent();
    thing->setParent(thing->root());
    Vec3 place = thing->localPosition(); // as it was seen; its rectangle still counts from the old parent
    objectToDetach->setAnchoredPosition({});
    // The position was set to zero first to learn where that lies under the new parent. With place
    // at (100, 50) and zero at (0, 200), the offset is (100, -150), which puts it back where it
    // was.
    objectToDetach->setAnchoredPosition((place - thing->localPosition()).xy());
    // A height of 220 gives 1 - 22 / 220 = 0.9.
    objectToDetach->setPivot({0.5f, 1 - titleMiddle / objectToDetach->size().y}); // there the finger holds it
}

void DebugDetachedRectTransform::restoreParent() {
    auto thing = objectToDetach->node();
    // With no former parent, or when the node is already under it, the node is destroyed.
    if (auto home = std::exchange(previousParent_, {}); home && home != thing->parent()) {
        thing->setParent(home);
        if (destroySelfButton) destroySelfButton->node()->setActive(false);
    } else {
        destroy(thing);
    }
}

}
