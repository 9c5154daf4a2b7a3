#include "presentation/boosts/HornBoostFx.h"

#include "engine/assets/Assets.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "presentation/board/BlockView.h"
#include "presentation/looks/ElementLooks.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(HornBoostFx) { d.base<Scriptlet>(); }

void HornBoostFx::init(const BoostSwitcher& boosts) {
    effects_ = BoardEffects(node());
    for (auto& one : boosts.boosts()) {
        auto boost = one.as<SetConcreteBlockGeneratorBoost>();
        if (!boost) continue;
        boost->thrown.add(
            {this, [this, boost](const std::vector<Flight>& flights) { play(*boost, flights); }});
        boost->landed.add({this, [this](const std::vector<Flight>& flights) {
                               for (auto& flight : flights) land(flight);
                           }});
    }
}

// Without a place of its own it comes into being above the middle of the board, beside the others.
void HornBoostFx::play(const SetConcreteBlockGeneratorBoost& boost, const std::vector<Flight>& flights) {
    auto grid = InGameGrid::live();
    Vec2 middle = grid->currentSector().sectorRect().centre();
    float cell = grid->cellWidth;
    for (size_t i = 0; i < flights.size(); ++i) {
        auto look = ElementLooks::instance()->find(flights[i].blockView);
        if (!look) continue;
        auto block = SceneNode::create("Thrown", node());
        auto picture = block->add<SpriteRenderer>();
        picture->sprite = look->spriteFor(1);
        picture->sortingLayer = "flyingTarget";
        instantiate(Assets::load<SceneNode>("effects/FlightTrail"), block);
        float aside = float(i) - float(flights.size() - 1) / 2;
        block->setPosition(flights[i].from.value_or(Vec3(middle.x + 2 * aside * cell, middle.y + cell, 0)));
        if (boost.appearing > 0) {
            effects_.play("BornStrong", block->position());
            LevelSounds::play("MulticolorBoostStart");
            Tween::scale(block, 1.7f, boost.appearing * 0.8).from(0.1f).ease(Ease::OutBack);
        }
        Tween::call(block, boost.appearing, [this, block, flight = flights[i], seconds = boost.flyingTime] {
            flyTo(block, flight.target->node()->position(), seconds);
        });
    }
}

// It is largest on top of its arc, as if it came nearer.
void HornBoostFx::flyTo(const Ref<SceneNode>& block, Vec3 to, double seconds) {
    Vec3 from = block->position(), way = to - from, up(0, 0.5f + 0.35f * way.length(), 0);
    BezierPath path;
    path.add(from, from + way * 0.25f + up, from + way * 0.75f + up, to);
    Tween::bezier(block, path, seconds).ease(Ease::InQuad).onComplete([block] { destroy(block); });
    Tween::scale(block, 1, seconds).ease(Ease::InQuad);
    Tween::rotateZ(block, way.x < 0 ? 360.f : -360.f, seconds).ease(Ease::InOutQuad);
    LevelSounds::play("MulticolorFlight");
}

void HornBoostFx::land(const Flight& flight) {
    LevelSounds::play("MulticolorLanding");
    if (auto view = flight.target->block() ? flight.target->block()->view.as<BlockView>() : nullptr)
        view->bump({0, -1});
}

}
