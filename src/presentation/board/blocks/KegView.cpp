/*
 * Turns a countdown into a keg that grows restless, swells, bursts and leaves soot. showCount
 * drives the fuse, the beating number and the shaking; explodedEvent drives explode. They share
 * isWhole_, which lets a keg burst once and tells showCount when a new count has to bring it back.
 */
#include "presentation/board/blocks/KegView.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/blocks/special/TNTBlock.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(KegView) {
    d.base<CountdownBlockView>();
    d.field("fuse", &KegView::fuse);
    d.field("soot", &KegView::soot);
}

void KegView::setModel(Ref<Block> block) {
    // Before the base call: that one shows the first count, and a keg still marked as burst would
    // play the sound of its return.
    setWhole(true);
    CountdownBlockView::setModel(block);
    block.as<TNTBlock>()->explodedEvent.add({this, [this] {
                                                 if (std::exchange(isWhole_, false)) explode();
                                             }});
}

void KegView::showCount(int left) {
    CountdownBlockView::showCount(left);
    // Zero is not late, so the fuse goes out when the count ends.
    bool isLate = left > 0 && left <= soon;
    // Touched only on a change, so that sparks already flying do not start over with each count.
    if (isLate != fuse->isPlaying()) isLate ? fuse->play() : fuse->stop();
    beating_.cancel();
    // A cancelled beat can leave the number at any size between 1 and 1.35.
    counterMesh->node()->setLocalScale({1, 1, 1});
    if (isLate)
        beating_ =
            Tween::scale(counterMesh->node(), 1.35f, left > 1 ? 0.4 : 0.22).ease(Ease::InOutSine).pingPong(0);
    shaking_.cancel();
    // At a share of 1 the angle is 0, which sets the picture upright after a cancelled shake.
    tilt(1);
    if (isLate) shaking_ = Tween::value(node(), 0, 1, 0.5, {this, &KegView::tilt});
    if (left > 0 && !isWhole_) {
        setWhole(true);
        play("generated");
    }
}

// It shakes, less and less.
void KegView::tilt(float share) {
    // At most 9 degrees to a side, fading to none; 25 radians make about four swings.
    picture()->node()->setLocalEuler(Vec3(0, 0, 9 * (1 - share) * std::sin(share * 25)));
}

void KegView::explode() {
    constexpr float size = 1.45f;
    // Reports the swelling and the blast together, 0.3 + 0.7 = 1 second, before either has begun.
    if (auto session = S::di<AbstractInGameCycleController>()) session->confirmActivityFor(swelling + blast);
    LevelSounds::play("charge");
    setOnTop(true);
    motion_.cancel();
    motion_ =
        Tween::value(node(), 0, 1, swelling,
                     {this,
                      [this](float share) {
                          // Squaring makes the growth start slowly: at half time the size is 1.11,
                          // at the end 1.45.
                          float now = 1 + (size - 1) * share * share;
                          place({0.03f * std::sin(share * 30), 0}, {now, now});
                      }})
            .onComplete({this, [this] {
                             place({}, {1, 1});
                             setOnTop(false);
                             // isWhole_ has been false since the event, but the picture is needed
                             // until the swelling is over; only now does soot replace it.
                             setWhole(false);
                             S::di<BonusEffects>()->blastStarted.raise({node()->position(), 3, "dynamite"});
                         }});
}

void KegView::setWhole(bool isWhole) {
    isWhole_ = isWhole;
    picture()->node()->setActive(isWhole);
    soot->setActive(!isWhole);
}

}
