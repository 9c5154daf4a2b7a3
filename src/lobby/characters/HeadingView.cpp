/*
 * Chooses a skin and a mirroring from a table by the heading, and applies them to the node's scale
 * and the skeletons below it. The choice is remembered in view_ from frame to frame.
 */
#include "lobby/characters/HeadingView.h"

#include "engine/base/Maths.h"
#include "engine/motion/Skeletal.h"

namespace game {

struct HeadingView::View {
    float from, to;
    const char* skin;
    bool isMirrored;
};

namespace {

constexpr float beyondBorder = 8;

}

DESCRIBE(HeadingView) {
    d.base<Scriptlet>().order(-1); // before a skeleton is posed
    d.field("rotatableBody", &HeadingView::rotatableBody);
}

const HeadingView::View& HeadingView::viewOf(float heading) {
    static constexpr View views[] = {{0, 67.5f, "back", false},      {67.5f, 112.5f, "side", false},
                                     {112.5f, 180, "front", false},  {180, 247.5f, "front", true},
                                     {247.5f, 292.5f, "side", true}, {292.5f, 360, "back", true}};
    // The table is sorted, so the upper border is enough; 67.5 itself still gives "back".
    for (const View& view : views)
        if (heading <= view.to) return view;
    return views[0];
}

void HeadingView::show() {
    float now = heading();
    auto isBeyond = [now](const View& view) {
        float half = (view.to - view.from) / 2;
        // Measured from the middle of the view: the first one, 0 to 67.5, is kept up to 75.5 and,
        // across 0, down to -8.
        return std::abs(deltaAngle(view.from + half, now)) > half + beyondBorder;
    };
    if (!view_ || isBeyond(*view_)) view_ = &viewOf(now);
    node()->setLocalScale({view_->isMirrored ? -1.f : 1.f, 1, 1});
    for (auto& skeleton : node()->allInChildren<Skeletal>()) skeleton->setSkin(view_->skin);
}

}
