/*
 * Works out a node's local position and its rectangle's size from the anchors, pivot and
 * sizeDelta. Traffic goes both ways: takeMoves adds to anchoredPosition_ what others have moved
 * the node since placed_, and place writes the result to the node and notes it in placed_.
 */
#include "engine/ui/UiRect.h"

namespace engine {

DESCRIBE(UiRect) {
    d.base<Scriptlet>();
    d.field("anchorMin", &UiRect::anchorMin_);
    d.field("anchorMax", &UiRect::anchorMax_);
    d.field("pivot", &UiRect::pivot_);
    d.field("sizeDelta", &UiRect::sizeDelta_);
    d.field("anchoredPosition", &UiRect::anchoredPosition, &UiRect::restore);
}

// Whoever moved the node has changed anchoredPosition by as much.
void UiRect::takeMoves() const {
    Vec2 now = node()->localPosition().xy();
    anchoredPosition_ += now - placed_;
    placed_ = now;
}

Vec2 UiRect::anchoredPosition() const {
    takeMoves();
    return anchoredPosition_;
}

// Noting the node's position here keeps the next takeMoves from adding an older difference to the
// stored value.
void UiRect::restore(Vec2 position) {
    anchoredPosition_ = position;
    placed_ = node()->localPosition().xy();
}

Vec2 UiRect::outerSize() const {
    auto parent = node()->parent();
    auto outer = parent ? parent->get<UiRect>() : nullptr;
    return outer ? outer->size_ : Vec2();
}

Vec2 UiRect::outerPoint(Vec2 share) const {
    auto parent = node()->parent();
    auto outer = parent ? parent->get<UiRect>() : nullptr;
    return outer ? outer->rect().min() + outer->size_ * share : Vec2();
}

void UiRect::place() {
    takeMoves();
    // With an outer width of 400, anchors 0 and 1 and a sizeDelta of -20, the width is 380.
    Vec2 size = outerSize() * (anchorMax_ - anchorMin_) + sizeDelta_;
    Vec2 hook = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
    Vec2 at = outerPoint(hook) + anchoredPosition_;
    if (at != placed_) {
        node()->setLocalPosition({at.x, at.y, node()->localPosition().z});
        placed_ = at;
    }
    // size_ is stored before the children are placed, since they read it through outerSize. A mere
    // move needn't reach them: their positions are relative to this node.
    if (std::exchange(size_, size) == size) return;
    for (SceneNode* child : node()->children())
        if (auto inner = child->get<UiRect>()) inner->place();
}

void UiRect::setAnchorMin(Vec2 anchor) {
    takeMoves();
    anchorMin_ = anchor;
    place();
}
void UiRect::setAnchorMax(Vec2 anchor) {
    takeMoves();
    anchorMax_ = anchor;
    place();
}
void UiRect::setPivot(Vec2 pivot) {
    takeMoves();
    // The position shifts with the pivot so that the edges stay: at a width of 100, going from 0.5
    // to 0 takes off 50. Where the anchors lie apart, place adds their share.
    anchoredPosition_ += (pivot - pivot_) * sizeDelta_;
    pivot_ = pivot;
    place();
    for (SceneNode* child : node()->children()) // their outer rectangle lies elsewhere around the node
        if (auto inner = child->get<UiRect>()) inner->place();
}
void UiRect::setAnchoredPosition(Vec2 position) {
    takeMoves();
    anchoredPosition_ = position;
    place();
}
void UiRect::setSizeDelta(Vec2 size) {
    sizeDelta_ = size;
    place();
}
void UiRect::setOffsetMin(Vec2 offset) {
    // Read before sizeDelta_ changes, as it depends on it. From 0..100 with pivot 0.5, an offset
    // of 20 gives size 80 and position 60, so the upper edge stays at 100.
    Vec2 max = offsetMax();
    sizeDelta_ = max - offset;
    setAnchoredPosition(offset + sizeDelta_ * pivot_);
}
void UiRect::setOffsetMax(Vec2 offset) {
    Vec2 min = offsetMin();
    sizeDelta_ = offset - min;
    setAnchoredPosition(min + sizeDelta_ * pivot_);
}
void UiRect::setSize(Vec2 size) { setSizeDelta(size - outerSize() * (anchorMax_ - anchorMin_)); }

void UiRect::onNodeChange(NodeChange change) {
    if (change == NodeChange::Activated) place();
}

}
