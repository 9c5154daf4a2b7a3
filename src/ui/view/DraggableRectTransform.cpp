/*
 * Moves nodes about the screen or out of their parents. A click on the button of
 * DetachedRectTransform hands the dragging to another widget, which then follows the pointer by
 * itself.
 */
#include "ui/view/DraggableRectTransform.h"

#include "engine/draw/Camera.h"

namespace game {

DESCRIBE(DraggableRectTransform) { d.base<Scriptlet>().implements<IPointer>(); }
DESCRIBE(DetachedRectTransform) {
    d.base<Scriptlet>();
    d.field("objectToDetach", &DetachedRectTransform::objectToDetach);
}
DESCRIBE(PutCanvasToRoot) { d.base<Scriptlet>(); }

void DraggableRectTransform::onDrag(const PointerEvent& event) {
    // The pointer's ray is cut at the node's present depth, so dragging keeps z. An event without
    // a camera moves nothing.
    if (event.camera) node()->setPosition(event.camera->ray(event.position).atZ(node()->position().z));
}

void DetachedRectTransform::onStart() {
    node()->get<Button>()->onClick.add({this, &DetachedRectTransform::detach});
}

void DetachedRectTransform::detach() {
    objectToDetach->node()->add<DraggableRectTransform>();
    // Goes after the first click, so that the widget doesn't get a second DraggableRectTransform.
    destroy(this);
}

void PutCanvasToRoot::onEnable() { node()->setParent(nullptr, Keep::Local); }

}
