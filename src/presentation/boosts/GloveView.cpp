/*
 * Plays the swap of two positions as a coroutine timed by BoostSwapper: grip to close,
 * animDuration to carry, twice grip to rise and vanish. It needs two targets, the first being
 * where it takes hold.
 */
#include "presentation/boosts/GloveView.h"

#include "level/boosts/BoostSwapper.h"
#include "presentation/board/BlockView.h"
#include "presentation/board/PictureMotion.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(GloveView) { d.base<ToolView>().tag(toolTag, "BoostSwapper"); }

static void lift(const Block& block, double seconds) {
    movePicture(block, seconds, 0, [](SceneNode& picture, float share) {
        constexpr float quick = 5; // up, and down again
        // Grows during the first fifth, holds 1.18 and shrinks during the last fifth: a share of
        // 0.1 gives 1.09.
        float size = 1 + 0.18f * std::clamp(std::min(share, 1 - share) * quick, 0.f, 1.f);
        picture.setLocalScale({size, size, 1});
    });
}

Steplet GloveView::act(CellPositions targets) {
    auto boost = boostAs<BoostSwapper>();
    Vec3 from = targets[0]->node()->position(), to = targets[1]->node()->position();
    // Taken before the first wait, as the position may hold something else later; it is tested
    // again before each use.
    LifeRef<Block> held = targets[0]->block();
    place(from, 0, 1.6f);
    Tween::scale(tool(), 125 * unit(), boost->grip).ease(Ease::OutQuad);
    co_yield Seconds{boost->grip / 2};
    show("glove_shut");
    LevelSounds::play("squeak");
    // Starts halfway through the grip, so the other half plus the carrying time ends it just as
    // the glove arrives.
    if (held) lift(*held, boost->grip / 2 + boost->animDuration);
    co_yield Seconds{boost->grip / 2};
    LevelSounds::play("swap");
    Tween::move(tool(), to, boost->animDuration).ease(Ease::InOutQuad);
    co_yield Seconds{boost->animDuration};
    show("glove_open");
    LevelSounds::play("land");
    if (auto view = held ? held->view.as<BlockView>() : nullptr) view->bump({0, -1});
    Tween::move(tool(), to + Vec3(0, 30 * unit(), 0), boost->grip * 2).ease(Ease::OutQuad);
    vanish(boost->grip * 2);
}

}
