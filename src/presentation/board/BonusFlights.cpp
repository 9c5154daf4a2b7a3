/*
 * Turns the projectiles, combos and towels that BonusEffects reports into nodes that move over the
 * board. A projectile goes by its kind to a method that builds a node below this one, lays a
 * BezierPath from its start to its target and has a tween follow it for projectile.seconds; a
 * closure at the tween's end shows the arrival and gets rid of the node. Two counters outlive a
 * call: twins_, which a combo has to set before its rockets are launched, and rays_, which runs on
 * from ray to ray.
 */
#include "presentation/board/BonusFlights.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "level/blocks/bonus/BombBlock.h"
#include "presentation/board/BlockView.h"
#include "presentation/board/BonusShow.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(BonusFlights) { d.base<Scriptlet>(); }

const std::array<Colour, 6> BonusFlights::colours{{{1, 0.35f, 0.4f},
                                                   {1, 0.65f, 0.2f},
                                                   {1, 0.9f, 0.25f},
                                                   {0.4f, 0.9f, 0.4f},
                                                   {0.35f, 0.7f, 1},
                                                   {0.75f, 0.45f, 1}}};

void BonusFlights::onCreate() {
    particles_ = std::make_unique<BoardEffects>(node());
    auto effects = S::di<BonusEffects>();
    effects->projectileLaunched.add({this, &BonusFlights::onProjectile});
    effects->comboStarted.add({this, &BonusFlights::onCombo});
    effects->towelStarted.add({this, &BonusFlights::onTowel});
}

void BonusFlights::onCombo(const Ref<CellPosition>& target, const Ref<CellPosition>& other, double) {
    bool isOfRockets = std::ranges::all_of(std::array{target, other}, [](auto& position) {
        return position->block() && position->block().template as<FireworkBlock>();
    });
    // Any other pair sets this back to 0, so a count that wasn't used up can't colour the rockets
    // of a later combo.
    twins_ = isOfRockets ? 3 : 0;
}

void BonusFlights::onProjectile(const Projectile& projectile) {
    if (projectile.kind == Projectile::Kind::block)
        carry(projectile);
    else if (projectile.kind == Projectile::Kind::rocket)
        sendRocket(projectile);
    else
        sendRay(projectile);
}

// A ring marks at once what it will hit, so that it is seen to be aimed; one that strays staggers there and ends in smoke.
// Those of two rockets have colours, and first fly once around each other. A bomb hangs below its rocket.
void BonusFlights::sendRocket(const Projectile& projectile) {
    auto flying = instantiate(Assets::load<SceneNode>("effects/Rocket"), node());
    auto load = ElementLooks::instance()->find(projectile.load);
    // Without a look for the load the sprite is null, and the rocket flies with nothing below it.
    flying->child("Load")->get<SpriteRenderer>()->sprite = load ? load->spriteFor(1) : nullptr;
    flying->setPosition(projectile.from);
    Vec3 start = projectile.from, to = projectile.target->node()->position();
    BezierPath path;
    if (twins_ > 0) {
        // twins_ counts down 3, 2, 1, which picks colours 4, 3 and 0 and the angles 360, 240 and
        // 120 degrees: the three start a third of a circle apart.
        static constexpr size_t hues[] = {0, 3, 4};
        for (auto& trail : flying->allInChildren<Particles>()) trail->colour = colours[hues[twins_ - 1]];
        start = addRound(path, projectile.from, float(twins_) * 2 * pi / 3);
        --twins_;
    }
    // Measured from start, which addRound may have moved, so that the curve joins the end of the
    // circle. The sideways part bows to the right of the way, and 0.8 lifts it: for a way of (10,
    // 0) aside is (0, -2.2), for (0, 10) it is (3, 0.8).
    Vec3 way = to - start, aside = Vec3(-way.y, way.x, 0) * -0.3f + Vec3(0, 0.8f, 0);
    if (projectile.isStray) {
        addWobble(path, start, to);
    } else {
        path.add(start, start + way * 0.2f + aside, start + way * 0.7f + aside, to);
        showTarget(to);
    }
    auto arrive = [this, flying, to, isStray = projectile.isStray] {
        particles_->play(isStray ? "Fizzle" : "RocketHit", to);
        LevelSounds::play(isStray ? "fizzle" : "rocket_hit");
        end(flying);
    };
    // The time is that of the whole path, so a rocket that circles first still arrives after
    // projectile.seconds.
    Tween::bezier(flying, path, projectile.seconds).ease(Ease::InQuad).turnAlong().onComplete({this, arrive});
    LevelSounds::play("rocket");
}

// Gives the place where the circle ends.
Vec3 BonusFlights::addRound(BezierPath& path, Vec3 middle, float angle) {
    constexpr float bend = 0.5523f; // makes a quarter of a circle
    float far = 0.6f * InGameGrid::live()->cellWidth;
    auto spoke = [far](float angle) { return Vec3(std::cos(angle), std::sin(angle), 0) * far; };
    // Each round adds a quarter turn, so after four the angle is a full turn further and the place
    // returned is the one where the circle began. With angle 0 the first piece leads from 0.6
    // cells right of the middle to 0.6 cells above it.
    for (int i = 0; i < 4; ++i, angle += pi / 2) {
        Vec3 from = spoke(angle), to = spoke(angle + pi / 2);
        // On a circle the tangent at one spoke runs along the spoke a quarter further. That is why
        // the handles are the other spoke times bend, and why the quarters join without a kink.
        path.add(middle + from, middle + from + to * bend, middle + to + from * bend, middle + to);
    }
    return middle + spoke(angle);
}

// From side to side, and less and less of it.
void BonusFlights::addWobble(BezierPath& path, Vec3 from, Vec3 to) {
    constexpr int swings = 4;
    Vec3 step = (to - from) / float(swings);
    // One cell long, at right angles to the way. The lower bound keeps the division from failing
    // when from and to are the same place.
    Vec3 aside = Vec3(-step.y, step.x, 0) / std::max(step.length(), 0.01f) * InGameGrid::live()->cellWidth;
    // The factor changes the side and takes a fifth off: 1, -0.8, 0.64 and -0.512 cells. As both
    // handles lie on the same side, the curve itself goes three quarters as far, so 0.75 cells in
    // the first swing.
    for (int i = 0; i < swings; ++i, from += step, aside *= -0.8f)
        path.add(from, from + step / 3 + aside, from + step * (2 / 3.f) + aside, from + step);
}

void BonusFlights::showTarget(Vec3 place) {
    constexpr double seconds = 0.3;
    auto ring = SceneNode::create("Target", node());
    auto picture = ring->add<SpriteRenderer>();
    picture->sprite = Assets::load<Sprite>("effects/target");
    picture->sortingLayer = "explosion";
    ring->setPosition(place);
    Tween::scale(ring, 0.6f, seconds).from(1).ease(Ease::OutQuad);
    // The ring goes when it has finished shrinking, however long the rocket is still on its way.
    Tween::call(ring, seconds, [ring] { destroy(ring); });
}

void BonusFlights::sendRay(const Projectile& projectile) {
    auto flying = instantiate(Assets::load<SceneNode>("effects/Ray"), node());
    flying->setPosition(projectile.from);
    // Counted up here and not reset, so the hues go on over several bonuses; the seventh ray has
    // the first colour again.
    Colour colour = colours[rays_++ % std::size(colours)];
    flying->get<SpriteRenderer>()->colour = colour;
    flying->child("Trail")->get<Particles>()->colour = colour;
    Vec3 to = projectile.target->node()->position(), way = to - projectile.from;
    // rays_ has already been raised: the first ray reads 1 and bows to the left of its way, the
    // second reads 2 and bows to the right. For a way of (10, 0) that is (0, 3), then (0, -3).
    Vec3 aside = Vec3(-way.y, way.x, 0) * (rays_ % 2 ? 0.3f : -0.3f);
    BezierPath path;
    path.add(projectile.from, projectile.from + way * 0.2f + aside, projectile.from + way * 0.7f + aside, to);
    // Holds the cell and not its block, since the block may have gone or changed by the time the
    // ray is there. What lies there then is charged.
    auto arrive = [this, flying, target = projectile.target] {
        if (target->block()) charge(*target->block());
        end(flying);
    };
    Tween::bezier(flying, path, projectile.seconds)
        .ease(Ease::InOutQuad)
        .turnAlong()
        .onComplete({this, arrive});
    LevelSounds::play("ray");
}

// What it has left behind stays for a moment.
void BonusFlights::end(const Ref<SceneNode>& flying) {
    // The trails hang below the flying node, so destroying it at once would cut them off. The
    // pictures vanish now, the trails get no more particles, and the node follows after 0.6
    // seconds.
    for (auto& picture : flying->allInChildren<SpriteRenderer>()) picture->setEnabled(false);
    for (auto& trail : flying->allInChildren<Particles>()) trail->stop();
    Tween::call(flying, 0.6, [flying] { destroy(flying); });
}

// It grows on its way, as if it came nearer, and is small again where it lands.
void BonusFlights::carry(const Projectile& projectile) {
    auto look = ElementLooks::instance()->find(projectile.load);
    // This has to come before the lying block is hidden: with no look nothing would land to show
    // it again.
    if (!look) return;
    auto flying = SceneNode::create("Carried", node());
    auto picture = flying->add<SpriteRenderer>();
    picture->sprite = look->spriteFor(1);
    picture->sortingLayer = "flyingTarget";
    flying->setPosition(projectile.from);
    Vec3 to = projectile.target->node()->position(), way = to - projectile.from;
    // Up to a length of 5 the share is 0.3, beyond it 1.5 / length. A way of 3 bows by 0.9, one of
    // 10 by 1.5, and so does any longer one. The inner bound keeps a length near zero from
    // dividing.
    float arc = std::min(0.3f, 1.5f / std::max(way.length(), 1.f)); // a long way isn't higher than the screen
    // The sign follows way.x so that the arc rises in both directions: (10, 0) and (-10, 0) both
    // give (0, 1.5).
    Vec3 aside = Vec3(-way.y, way.x, 0) * (way.x < 0 ? -arc : arc);
    BezierPath path;
    path.add(projectile.from, projectile.from + way * 0.3f + aside, projectile.from + way * 0.7f + aside, to);
    auto lying = projectile.lies ? projectile.lies->view : nullptr;
    // The block is already on the board while its picture is still in the air, so its own view
    // stays hidden until the landing.
    if (lying) {
        lying->setShown(false);
        projectile.lies->destroyEventHandler.add({this, [lying, flying] { // hit before it has landed
                                                      // The handler stays on the block after the landing.
                                                      // The flying node has been destroyed by then and
                                                      // tests as empty, so a later end of the block does
                                                      // nothing here.
                                                      if (!flying) return;
                                                      lying->setShown(true);
                                                      destroy(flying);
                                                  }});
    }
    auto arrive = [this, flying, lying, to] {
        if (lying) lying->setShown(true);
        particles_->play("Sparkle", to);
        LevelSounds::play("land");
        destroy(flying);
    };
    Tween::bezier(flying, path, projectile.seconds).ease(Ease::InOutQuad).onComplete({this, arrive});
    // Two tweens share the time: in a flight of 0.6 seconds it grows from 0.4 to 1.5 in the first
    // 0.3 and shrinks to 1 in the rest. The second must wait, or both would set the scale at once.
    Tween::scale(flying, 1.5f, projectile.seconds / 2).from(0.4f).ease(Ease::OutQuad);
    Tween::scale(flying, 1, projectile.seconds / 2)
        .from(1.5f)
        .delay(projectile.seconds / 2)
        .ease(Ease::InQuad);
    LevelSounds::play("swap");
}

// It shines out of the dark until it goes.
void BonusFlights::charge(Block& block) {
    // Hung on the block's node, so that it moves along if the block does. The orders put the glow
    // just above the veil and the block's picture above the glow.
    auto glow = instantiate(Assets::load<SceneNode>("effects/Charged"), block.node());
    glow->get<SpriteRenderer>()->sortingOrder = BoardVeil::order + 1;
    if (auto view = block.view.as<BlockView>()) view->picture()->sortingOrder = BoardVeil::order + 2;
    Tween::scale(glow, 1, 0.15).from(0.3f);
    block.destroyEventHandler.add({this, [glow] { destroy(glow); }});
}

// It pushes a roll along, which grows smaller, and leaves the cloth behind it for a moment.
void BonusFlights::onTowel(const RollingTowel& towel) {
    auto rolling = instantiate(Assets::load<SceneNode>("effects/Towel"), node());
    Vec3 way = towel.to - towel.from;
    rolling->setPosition(towel.from);
    // Once the node is turned, the way lies along its own x axis, so the moves below need x alone.
    // A way of (0, 5) turns it by 90 degrees.
    rolling->setLocalEuler({0, 0, toDegrees(std::atan2(way.y, way.x))});
    auto roll = rolling->child("Roll"), cloth = rolling->child("Cloth");
    Tween::moveLocalX(roll, way.length(), towel.seconds);
    Tween::scale(roll, 0.55f, towel.seconds);
    // The scale is the length of the way itself, which fits a cloth one unit wide at scale 1.
    Tween::scaleX(cloth, way.length(), towel.seconds).from(0.01f);
    Tween::alpha(roll, 0, 0.2).delay(towel.seconds);
    Tween::alpha(cloth, 0, 0.3).delay(towel.seconds);
    // Later than both fades, of which the longer one ends 0.3 seconds after the rolling.
    Tween::call(rolling, towel.seconds + 0.4, [rolling] { destroy(rolling); });
    LevelSounds::play("unroll");
}

}
