#include "presentation/boosts/HammerView.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "presentation/board/BlastShow.h"
#include "presentation/board/BlockView.h"
#include "presentation/board/BoardView.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(HammerView) { d.base<ToolView>().tag(toolTag, "BoostHammer"); }

// The first three together are the delay after which the boost strikes.
static constexpr double appears = 0.1, drawsBack = 0.2, strikes = 0.08, stands = 0.05; // seconds
static constexpr double bounces = 0.1, goes = 0.12;
static constexpr float rest = -8, back = -42, struck = 68, bounced = 38; // degrees
static constexpr float size = 1.5f;

// The middle of the drawing goes around the grip.
void HammerView::swing(float degrees) {
    constexpr float handle = 66;
    float angle = toRadians(degrees);
    place(grip_ + Vec3(-std::sin(angle), std::cos(angle), 0) * (handle * unit()), degrees, size);
}

// Nothing moves for a moment once it has struck; then the splinters fly and the board feels it.
Steplet HammerView::act(CellPositions targets) {
    Vec3 target = targets[0]->node()->position();
    LifeRef<Block> block = targets[0]->block();
    grip_ = target + Vec3(94, -32, 0) * unit();
    LevelSounds::play("whoosh");
    swing(rest);
    Tween::scale(tool(), size * 100 * unit(), appears).from(80 * unit()).ease(Ease::OutBack);
    co_yield Seconds{appears};
    Tween::value(node(), rest, back, drawsBack, {this, &HammerView::swing}).ease(Ease::OutQuad);
    co_yield Seconds{drawsBack};
    auto trail = instantiate(Assets::load<SceneNode>("effects/SwingTrail"), tool());
    Tween::value(node(), back, struck, strikes, {this, &HammerView::swing}).ease(Ease::InQuad);
    co_yield Seconds{strikes};
    effects_.play("HammerHit", target);
    co_yield Seconds{stands};
    shatter(block);
    auto blasts = node()->parent()->get<BlastShow>();
    blasts->shake(2);
    blasts->pushAway(target, 0, 0.7f);
    Tween::value(node(), struck, bounced, bounces, {this, &HammerView::swing}).ease(Ease::OutQuad);
    co_yield Seconds{bounces};
    destroy(trail);
    vanish(goes);
}

// What still stands loses splinters; what the strike ended has burst already.
void HammerView::shatter(const LifeRef<Block>& block) const {
    if (auto view = block ? block->view.as<BlockView>() : nullptr)
        S::di<BoardView>()->burst(view->look(), block->node()->position());
}

}
