/*
 * Animates what a SetConcreteBlockGeneratorBoost throws, using nodes of its own instead of the
 * blocks on the board. init subscribes to each such boost: thrown leads to play, which makes a
 * node for each flight and passes it to flyTo after the appearing time, and landed leads to land.
 * The end of the flight here doesn't call land; the two meet only because both follow the boost's
 * times.
 */
#include "presentation/boosts/HornBoostFx.h"

#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "presentation/board/BlastShow.h"
#include "presentation/board/PictureMotion.h"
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

static bool isHeavy(const SetConcreteBlockGeneratorBoost::Flight& flight) {
    // Anything with a blast radius counts as heavy. The result is used unchecked, so the view has
    // to be one that BonusPlacer has a model for.
    return BonusPlacer::modelOf(flight.blockView)->blastRadius > 0;
}

// Without a place of its own it comes into being above the middle of the board, beside the others.
void HornBoostFx::play(const SetConcreteBlockGeneratorBoost& boost, const std::vector<Flight>& flights) {
    auto grid = InGameGrid::live();
    Vec2 middle = grid->currentSector().sectorRect().centre();
    float cell = grid->cellWidth;
    for (size_t i = 0; i < flights.size(); ++i) {
        auto look = ElementLooks::instance()->find(flights[i].blockView);
        // Without a look nothing flies, but land still plays its effects for this flight.
        if (!look) continue;
        auto block = SceneNode::create("Thrown", node());
        auto picture = block->add<SpriteRenderer>();
        picture->sprite = look->spriteFor(1);
        picture->sortingLayer = "flyingTarget";
        instantiate(Assets::load<SceneNode>("effects/FlightTrail"), block);
        // Centres the row around 0: three flights get -1, 0 and 1, two get -0.5 and 0.5. The step
        // below is two cells, so neighbours start that far apart.
        float aside = float(i) - float(flights.size() - 1) / 2;
        block->setPosition(flights[i].from.value_or(Vec3(middle.x + 2 * aside * cell, middle.y + cell, 0)));
        if (boost.appearing > 0) {
            effects_.play("BornStrong", block->position());
            LevelSounds::play(isHeavy(flights[i]) ? "HeavyBoostStart" : "MulticolorBoostStart");
            Tween::scale(block, 1.7f, boost.appearing * 0.8).from(0.1f).ease(Ease::OutBack);
        }
        // The flight is copied, since the list belongs to whoever raised the event and may be gone
        // when the delay ends.
        Tween::call(block, boost.appearing, [this, block, flight = flights[i], seconds = boost.flyingTime] {
            flyTo(block, flight, seconds);
        });
    }
}

// It is largest on top of its arc, as if it came nearer.
void HornBoostFx::flyTo(const Ref<SceneNode>& block, const Flight& flight, double seconds) {
    // The arc rises with the distance: for a way of 4 the control points are lifted by 0.5 + 1.4 =
    // 1.9, and the curve peaks at three quarters of that, about 1.43 above the straight line.
    Vec3 from = block->position(), to = flight.target->node()->position(), way = to - from,
         up(0, 0.5f + 0.35f * way.length(), 0);
    BezierPath path;
    path.add(from, from + way * 0.25f + up, from + way * 0.75f + up, to);
    Tween::bezier(block, path, seconds).ease(Ease::InQuad).onComplete([block] { destroy(block); });
    Tween::scale(block, 1, seconds).ease(Ease::InQuad);
    // Rolls in the direction of travel, clockwise to the right; a whole turn lets it arrive
    // upright.
    Tween::rotateZ(block, way.x < 0 ? 360.f : -360.f, seconds).ease(Ease::InOutQuad);
    LevelSounds::play(isHeavy(flight) ? "HeavyFlight" : "MulticolorFlight");
}

// It comes down flat, and its neighbours feel it.
void HornBoostFx::land(const Flight& flight) {
    Vec3 place = flight.target->node()->position();
    float weight = isHeavy(flight) ? 1.4f : 1;
    LevelSounds::play(isHeavy(flight) ? "HeavyLanding" : "MulticolorLanding");
    effects_.play("Thump", place, weight);
    // The target may be empty by now; then only the picture's squash is left out.
    if (auto& block = flight.target->block())
        movePicture(*block, 0.4, 0, [](SceneNode& picture, float share) {
            // Starts at 0.35, thus 1.35 wide and 0.65 high, swings one and a half times between
            // flat and tall and fades to 0. The shift below lowers the picture while it is flat,
            // so that it seems to stay on its ground.
            float flat = 0.35f * std::cos(3 * pi * share) * (1 - share);
            picture.setLocalScale({1 + flat, 1 - flat, 1});
            picture.setLocalPosition({0, -0.4f * flat, 0});
        });
    // The parent node has to carry the BlastShow, as it is used without a check.
    auto blasts = node()->parent()->get<BlastShow>();
    blasts->shake(weight);
    blasts->pushAway(place, 0, weight);
}

}
