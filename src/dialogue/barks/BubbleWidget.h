// The body of a bubble on a sheet of widgets: it hangs over a point of the world, stays inside the rectangle that it lies
// in, covers no face if it can, and grows from the tip of its tail.
#pragma once

#include "engine/ui/UiRect.h"
#include "ui/tweens/UITweener.h"

namespace game {

class BubbleWidget : public Scriptlet {
public:
    Ref<UITweener> appearTween, disappearTween; // may be missing
    Ref<UiRect> tail;                           // likewise; it hangs at the lower edge
    float tailHeight = 0, tailInset = 0;        // its least distance from the corners
    float marginLeft = 20, marginRight = 20, marginTop = 20, marginBot = 30;

    // Places to the speaker's left and right, of which it takes the better one. Without them it stays where it is.
    void follow(Ref<SceneNode> left, Ref<SceneNode> right, bool isLeftPreferred);
    void setSize(Vec2 size) { node()->get<UiRect>()->setSizeDelta(size); }
    void appear();
    void disappear(); // and is destroyed
    double appearDuration() const { return appearTween ? appearTween->duration : 0; }

    void onLateFrame() override { place(); }
    static void describe(Describe<BubbleWidget>&);

private:
    void place();
    Vec2 toSheet(Vec3 point) const { return node()->parent()->toLocal(point).xy(); }
    Rect placeAt(Vec2 tip, bool isLeft) const;
    float coveredBy(const Rect& place) const;

    Ref<SceneNode> left_, right_;
    bool isLeft_ = false;
};

}
