// Shows a part of a larger content, which a finger moves. It runs on after a release and stops softly; at its ends it gives
// way a little and comes back. What lies outside of the viewport isn't drawn and takes no touches. Code may move the
// content as well.
#pragma once

#include "engine/base/Event.h"
#include "engine/draw/Drawable.h"
#include "engine/ui/IPointer.h"
#include "engine/ui/UiRect.h"

namespace engine {

class ScrollView : public Scriptlet, public virtual IPointer {
public:
    Ref<UiRect> content;
    Ref<UiRect> viewport; // none: the own rectangle
    bool horizontal = true, vertical = true;
    static constexpr float give = 40; // units by which it can be pulled beyond an end
    Event<Vec2> onScroll;             // the new position

    // 0..1: how far the content is scrolled; y 1 is its top.
    Vec2 position() const;
    bool hasRoom() const { return room() != Vec2(); } // else all of it is seen
    void setPosition(Vec2 position);
    void show(const Ref<SceneNode>& thing); // brings it as near to the middle as can be

    void onDown(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    void onUp(const PointerEvent& event) override;
    void onFrame() override;
    static void describe(Describe<ScrollView>&);

private:
    Vec2 room() const; // by how much the content is larger
    void move(Vec2 way);

    Vec2 speed_, lastPosition_{-1, -1};
    bool isHeld_ = false;
};

// Cuts what is below its node to the node's rectangle.
class Viewport : public Scriptlet, public virtual DrawGroup {
public:
    void change(DrawState& state) const override;
    static void describe(Describe<Viewport>&);
};

}
