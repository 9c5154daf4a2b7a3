#include "presentation/board/BonusFlights.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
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
    effects->towelStarted.add({this, &BonusFlights::onTowel});
}

void BonusFlights::onProjectile(const Projectile& projectile) {
    if (projectile.kind == Projectile::Kind::block) return carry(projectile);
    bool isRocket = projectile.kind == Projectile::Kind::rocket;
    auto flying = instantiate(Assets::load<SceneNode>(isRocket ? "effects/Rocket" : "effects/Ray"), node());
    flying->setPosition(projectile.from);
    if (!isRocket) {
        Colour colour = colours[rays_++ % std::size(colours)];
        flying->get<SpriteRenderer>()->colour = colour;
        flying->child("Trail")->get<Particles>()->colour = colour;
    }
    Vec3 to = projectile.target->node()->position(), way = to - projectile.from;
    Vec3 aside{-way.y, way.x, 0};
    aside = aside * ((rays_ % 2 ? 0.3f : -0.3f)) + (isRocket ? Vec3(0, 0.8f, 0) : Vec3());
    BezierPath path;
    path.add(projectile.from, projectile.from + way * 0.2f + aside, projectile.from + way * 0.7f + aside, to);
    auto arrive = [this, flying, to, isRocket, target = projectile.target] {
        if (isRocket) particles_->play("Sparkle", to, 1.4f);
        if (!isRocket && target->block()) charge(*target->block());
        for (auto& picture : flying->allInChildren<SpriteRenderer>()) picture->setEnabled(false);
        for (auto& trail : flying->allInChildren<Particles>()) trail->stop();
        Tween::call(flying, 0.6, [flying] { destroy(flying); });
    };
    Tween::bezier(flying, path, projectile.seconds)
        .ease(isRocket ? Ease::InQuad : Ease::InOutQuad)
        .turnAlong()
        .onComplete({this, arrive});
    LevelSounds::play(isRocket ? "rocket" : "ray");
}

// It grows on its way, as if it came nearer, and is small again where it lands.
void BonusFlights::carry(const Projectile& projectile) {
    auto look = ElementLooks::instance()->find(projectile.load);
    if (!look) return;
    auto flying = SceneNode::create("Carried", node());
    auto picture = flying->add<SpriteRenderer>();
    picture->sprite = look->spriteFor(1);
    picture->sortingLayer = "flyingTarget";
    flying->setPosition(projectile.from);
    Vec3 to = projectile.target->node()->position(), way = to - projectile.from;
    Vec3 aside = Vec3(-way.y, way.x, 0) * (way.x < 0 ? -0.3f : 0.3f);
    BezierPath path;
    path.add(projectile.from, projectile.from + way * 0.3f + aside, projectile.from + way * 0.7f + aside, to);
    auto arrive = [this, flying, to] {
        particles_->play("Sparkle", to);
        LevelSounds::play("land");
        destroy(flying);
    };
    Tween::bezier(flying, path, projectile.seconds).ease(Ease::InOutQuad).onComplete({this, arrive});
    Tween::scale(flying, 1.5f, projectile.seconds / 2).from(0.4f).ease(Ease::OutQuad);
    Tween::scale(flying, 1, projectile.seconds / 2)
        .from(1.5f)
        .delay(projectile.seconds / 2)
        .ease(Ease::InQuad);
    LevelSounds::play("swap");
}

// It shines out of the dark until it goes.
void BonusFlights::charge(Block& block) {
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
    rolling->setLocalEuler({0, 0, std::atan2(way.y, way.x) * 180 / pi});
    auto roll = rolling->child("Roll"), cloth = rolling->child("Cloth");
    Tween::moveLocalX(roll, way.length(), towel.seconds);
    Tween::scale(roll, 0.55f, towel.seconds);
    Tween::scaleX(cloth, way.length(), towel.seconds).from(0.01f);
    Tween::alpha(roll, 0, 0.2).delay(towel.seconds);
    Tween::alpha(cloth, 0, 0.3).delay(towel.seconds);
    Tween::call(rolling, towel.seconds + 0.4, [rolling] { destroy(rolling); });
    LevelSounds::play("unroll");
}

}
