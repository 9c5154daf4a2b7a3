/*
 * Spreads one rocket for each colour over the width of the current sector and lets each fly, burst
 * and vanish by itself. The steps are chained by tweens: a delayed launch, a flight whose end
 * calls the burst, then delayed calls that destroy the rocket and its stars. With three colours
 * the launches come at 0.5, 0.58 and 0.66 seconds, and each burst follows its launch by 0.5.
 */
#include "presentation/board/FireworkShow.h"

#include "engine/assets/Assets.h"
#include "engine/draw/Particles.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/board/InGameGrid.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(FireworkShow) { d.base<Scriptlet>(); }

// Each gets its share of the board, on which it rains.
void FireworkShow::start(Vec3 middle, const std::vector<Colour>& colours) {
    Rect board = InGameGrid::live()->currentSector().sectorRect();
    for (size_t i = 0; i < colours.size(); ++i) {
        // The middle of this rocket's strip: four colours give 0.125, 0.375, 0.625 and 0.875 of
        // the width. Even ones burst 30% of the height below the top, odd ones 12%, so that
        // neighbours don't stand in one line.
        float share = (float(i) + 0.5f) / float(colours.size());
        Vec3 to{board.x + board.width * share, board.max().y - board.height * (i % 2 ? 0.12f : 0.3f), 0};
        Tween::call(node(), hiss + pause * double(i),
                    {this, [this, middle, to, colour = colours[i]] { launch(middle, to, colour); }});
    }
    LevelSounds::play("hiss");
}

void FireworkShow::launch(Vec3 from, Vec3 to, Colour colour) {
    auto rocket = instantiate(Assets::load<SceneNode>("effects/Rocket"), node());
    for (auto& trail : rocket->allInChildren<Particles>()) trail->colour = colour;
    Vec3 way = to - from;
    BezierPath path;
    // The first control point lies straight above the start, so the rocket leaves upright and only
    // then leans towards its goal.
    path.add(from, from + Vec3(0, 0.5f * way.y, 0), to - Vec3(0.3f * way.x, 0.2f * way.y, 0), to);
    auto arrive = [this, rocket, to, colour] {
        burst(to, colour);
        // The rocket's body goes at once, but the node lives 0.6 seconds longer, so that particles
        // already in the air can fade.
        for (auto& picture : rocket->allInChildren<SpriteRenderer>()) picture->setEnabled(false);
        for (auto& trail : rocket->allInChildren<Particles>()) trail->stop();
        Tween::call(rocket, 0.6, [rocket] { destroy(rocket); });
    };
    Tween::bezier(rocket, path, rise).ease(Ease::OutQuad).turnAlong().onComplete({this, arrive});
    LevelSounds::play("rocket");
}

void FireworkShow::burst(Vec3 place, Colour colour) {
    auto stars = instantiate(Assets::load<SceneNode>("effects/Firework"), node());
    // Multiplied, not replaced, so that each part keeps its own shade within the rocket's colour.
    for (auto& part : stars->allInChildren<Particles>()) part->colour = part->colour * colour;
    stars->setPosition(place);
    stars->get<Particles>()->play();
    Tween::call(stars, 1.5, [stars] { destroy(stars); });
    LevelSounds::play("rocket_hit");
}

}
