#include "presentation/boosts/GloveView.h"

#include "level/boosts/BoostSwapper.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(GloveView) { d.base<ToolView>().tag(toolTag, "BoostSwapper"); }

Steplet GloveView::act(CellPositions targets) {
    auto boost = boostAs<BoostSwapper>();
    Vec3 from = targets[0]->node()->position(), to = targets[1]->node()->position();
    place(from, 0, 1.2f);
    Tween::scale(tool(), 100 * unit(), boost->grip).ease(Ease::OutQuad);
    co_yield Seconds{boost->grip / 2};
    show("glove_shut");
    LevelSounds::play("squeak");
    co_yield Seconds{boost->grip / 2};
    LevelSounds::play("swap");
    Tween::move(tool(), to, boost->animDuration).ease(Ease::InOutQuad);
    co_yield Seconds{boost->animDuration};
    show("glove_open");
    vanish(boost->grip * 2);
}

}
