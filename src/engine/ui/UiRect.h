// The rectangle of a widget, in the units of its canvas, hung up in the rectangle of the widget above it.
//
// The anchors are two points of the outer rectangle (0..1 from its lower left); the rectangle is sizeDelta larger than
// what lies between them. anchoredPosition leads from there to the pivot. Of the node's local position and
// anchoredPosition each follows the other. Changing an anchor keeps the offsets, changing the pivot keeps place and
// size.
#pragma once

#include "engine/base/Rect.h"
#include "engine/scene/SceneNode.h"

namespace engine {

class UiRect : public Scriptlet {
public:
    Vec2 anchorMin() const { return anchorMin_; }
    Vec2 anchorMax() const { return anchorMax_; }
    Vec2 pivot() const { return pivot_; }
    Vec2 anchoredPosition() const;
    Vec2 sizeDelta() const { return sizeDelta_; }
    Vec2 offsetMin() const { return anchoredPosition() - sizeDelta_ * pivot_; }
    Vec2 offsetMax() const { return anchoredPosition() + sizeDelta_ * (Vec2(1, 1) - pivot_); }
    void setAnchorMin(Vec2 anchor);
    void setAnchorMax(Vec2 anchor);
    void setPivot(Vec2 pivot);
    void setAnchoredPosition(Vec2 position);
    void setSizeDelta(Vec2 size);
    void setOffsetMin(Vec2 offset);
    void setOffsetMax(Vec2 offset);

    Vec2 size() const { return size_; }
    Rect rect() const { return {-size_ * pivot_, size_}; } // around the node
    void setSize(Vec2 size);                               // whatever the anchors are

    // Puts the node where the rectangle says, and those below it when the size has changed.
    void place();

    void onNodeChange(NodeChange change) override;
    static void describe(Describe<UiRect>&);

private:
    Vec2 outerPoint(Vec2 share) const; // of the outer rectangle, in the parent's space
    Vec2 outerSize() const;
    void takeMoves() const;
    void restore(Vec2 position); // the stored value, without placing

    Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f}, sizeDelta_{100, 100};
    mutable Vec2 anchoredPosition_;
    mutable Vec2 placed_; // the node's local position as it was set last
    Vec2 size_{100, 100};
};

}
