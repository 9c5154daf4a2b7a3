/*
 * Acts out a swap in a loop, moving the hand and the pictures of both blocks while the board
 * itself stays as it is. showDrag() notes the two blocks and the way between them, lights up the
 * others of the match and hands two points to the base; runDragAnim() plays the rounds. onHide()
 * puts the pictures back and ends the glow.
 */
#include "presentation/hints/SpineFingerHint.h"

#include "engine/device/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(SpineFingerHint) {
    d.base<FingerHint>();
    d.field("swapTime", &SpineFingerHint::swapTime);
    d.field("rest", &SpineFingerHint::rest);
}

void SpineFingerHint::showDrag(const Ref<FMInGameCycleController>& session, const CellPosition& first,
                               const CellPosition& second) {
    // Clears up after an earlier drag while first_ and second_ still name its blocks.
    hide();
    session_ = session;
    first_ = first.block();
    second_ = second.block();
    way_ = (second.node()->position() - first.node()->position()).xy();
    findOthers(first, second);
    Vec3 below(0, -0.3f * session->grid()->cellHeight, 0); // so that the block stays in sight
    FingerHint::showDrag(first.node()->position() + below, second.node()->position() + below);
}

void SpineFingerHint::findOthers(const CellPosition& first, const CellPosition& second) {
    std::set<const CellPosition*> pair{&first, &second};
    for (auto& swap : session_->availableShuffles()) {
        // Takes the swap in either direction. Its chain can contain the pair itself, which is left
        // out, as those two are moved and not lit.
        if (!pair.contains(swap.sourceCellPosition.get()) || !pair.contains(swap.targetCellPosition.get()))
            continue;
        for (auto& position : swap.shuffleChain)
            if (!pair.contains(position.get()) && position->block()) others_.push_back(position->block());
    }
    for (auto& block : others_) block->showHint(true, {});
}

bool SpineFingerHint::isInTheWay() const {
    // A block that has gone counts too, so the hand then waits until it is hidden.
    return Input::isDown() || !first_ || !second_ || first_->isTweening() || second_->isTweening();
}

void SpineFingerHint::showSwapped(float share) {
    auto put = [](const LifeRef<Block>& block, Vec2 offset, bool isOnTop) {
        if (!block || !block->view) return;
        // An offset from rest, not a step, so a share of 0 restores the picture exactly. At 0.5
        // both blocks are halfway.
        block->view->node()->children().front()->setLocalPosition(offset); // what is seen of it
        block->view->setOnTop(isOnTop);
    };
    put(first_, way_ * share, share > 0);
    put(second_, way_ * -share, false);
}

Steplet SpineFingerHint::runDragAnim(Vec3 from, Vec3 to) {
    // With the defaults, counted from start: over at 0.45 s, back begins at 0.80, end at 1.25.
    const double start = delayAfterShow, there = start + swapTime, back = there + rest, end = back + swapTime;
    for (;;) {
        while (isInTheWay()) co_yield nullptr;
        put(from);
        const char* swipe = std::abs(way_.y) > std::abs(way_.x) ? "vertical" : "horizontal";
        const char* shown = nullptr;
        for (double time = 0; time < end && !isInTheWay(); time += Time::delta()) {
            const char* now = time >= start && time < back ? swipe : "idle";
            if (std::exchange(shown, now) != now) move(now);
            auto share = [time](double from, double to) {
                return Easing(Ease::InOutCubic)(float(std::clamp((time - from) / (to - from), 0.0, 1.0)));
            };
            float moved = share(start, there);
            Vec3 place = from + (to - from) * moved;
            node()->setPosition({place.x, place.y, node()->position().z});
            // The first share rises to 1 and stays; the second is then taken off it. Halfway back
            // that is 1 - 0.5 = 0.5. The hand itself stays at the target.
            if (time >= start) showSwapped(moved - share(back, end));
            co_yield nullptr;
        }
        // Reached after a full round and after a touch alike, so the blocks never stay displaced
        // during the pause.
        showSwapped(0);
        Tween::alpha(node(), 0, 0.15);
        co_yield Seconds{delayAfterClick};
    }
}

void SpineFingerHint::onHide() {
    showSwapped(0);
    // The list is emptied by the exchange, so a second call, such as the one from onDestroy(),
    // finds nothing left to unlight.
    for (auto& block : std::exchange(others_, {}))
        if (block) block->hideHint();
}

}
