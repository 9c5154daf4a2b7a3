#include "presentation/board/BonusShow.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"
#include "level/blocks/bonus/VacuumBombBlock.h"
#include "presentation/board/BlockView.h"
#include "presentation/board/BonusFlights.h"
#include "presentation/looks/LevelSounds.h"
#include "ui/sound/VibrationController.h"

namespace game {

DESCRIBE(BonusShow) {
    d.base<Scriptlet>();
    d.field("vibrationTime", &BonusShow::vibrationTime);
}

void BonusShow::onCreate() {
    home_ = SceneNode::create("Bonus show", node());
    particles_ = std::make_unique<BoardEffects>(home_);
    shaker_ = node()->add<GridShaker>();
    veil_ = SceneNode::create("Veil", home_)->add<BoardVeil>();
    instantiate(Assets::load<SceneNode>("effects/BombCombo"), home_);
    home_->add<BonusFlights>();

    effects_ = S::di<BonusEffects>();
    effects_->preDestroyStarted.add({this, &BonusShow::onPreDestroy});
    effects_->blastStarted.add({this, &BonusShow::onBlast});
    effects_->comboStarted.add({this, &BonusShow::onCombo});
    effects_->lineBlastStarted.add({this, &BonusShow::onLineBlast});
}

// The pose at share 1 is the last one. Ends early when the picture leaves its block.
void BonusShow::animate(const Block& block, double seconds, double delay, Pose pose) {
    if (!block.view) return;
    auto picture = block.view->node();
    auto move = [picture, holder = picture->parent(), pose = std::move(pose)](float share) {
        if (picture->parent() == holder) pose(*picture, share);
    };
    Tween::value(picture, 0, 1, seconds, {this, move}).delay(delay);
}

// It swells and trembles.
void BonusShow::onPreDestroy(const Ref<MagicCandyBlock>& bonus) {
    if (auto vacuum = bonus.as<VacuumBombBlock>()) return startVacuum(*vacuum);
    animate(*bonus, effects_->fuse, 0, [](SceneNode& picture, float share) {
        float size = 1 + 0.35f * share;
        picture.setLocalScale({size, size, 1});
        picture.setLocalPosition({0.03f * std::sin(share * 25), 0, 0});
    });
}

// Plain blocks whirl into it and grow small; what a goal wants stays to be collected.
void BonusShow::startVacuum(const VacuumBombBlock& vacuum) {
    Vec3 middle = vacuum.node()->position();
    float seconds = float(vacuum.vacuumSeconds);
    veil_->show({0.05f, 0.02f, 0.15f, 0.45f}, 0.2, double(seconds) - 0.2, 0.2);
    if (auto view = vacuum.view.as<BlockView>()) view->picture()->sortingOrder = BoardVeil::order + 3;
    animate(vacuum, double(seconds), 0, [](SceneNode& picture, float share) {
        float size = 1 + 0.6f * std::sin(pi * std::min(1.f, share * 1.2f)) + 0.25f * share;
        picture.setLocalScale({size, size, 1});
        picture.setLocalEuler({0, 0, -1080 * share * share});
    });
    for (auto& wave : vacuum.getAffectedCellPositions(*vacuum.cellPosition))
        for (auto& position : wave) {
            auto block = position->block();
            auto view = block ? block->view.as<BlockView>() : nullptr;
            if (!view || !block->blockModel->isBasicColored() || block->isTarget()) continue;
            view->useExplosionsOnDeath = view->useAnimationOnDeath = false;
            view->picture()->sortingOrder = BoardVeil::order + 2;
            Vec3 way = position->node()->position() - middle;
            double delay = 0.12 * double(way.length());
            animate(*block, double(seconds) - delay, delay, [way](SceneNode& picture, float share) {
                float turn = -2.5f * pi * share * share, left = 1 - share * share, size = 1 - 0.85f * share;
                Vec3 turned{way.x * std::cos(turn) - way.y * std::sin(turn),
                            way.x * std::sin(turn) + way.y * std::cos(turn), 0};
                picture.setLocalPosition(turned * left - way);
                picture.setLocalScale({size, size, 1});
            });
        }
    LevelSounds::play("whirl");
}

void BonusShow::onBlast(const Blast& blast) {
    Vec3 place = blast.place;
    int radius = blast.radius;
    float force = float(std::min(radius, 6));
    bool isAlone = Time::now() - std::exchange(lastBlast_, Time::now()) > 0.3; // a chain makes enough of it
    bool isBright = mayShine(force * force);
    particles_->play(isBright ? "Blast" : "ChainBlast", place, force);
    particles_->play("BlastDebris", place, isBright ? 0.9f + 0.1f * force : 0.6f);
    for (int i = 0; i < radius; ++i) { // around a large one
        float angle = 2 * pi * float(i) / float(radius), far = 0.35f * force;
        if (radius > 2 && isAlone)
            particles_->play("BlastDebris", place + Vec3(std::cos(angle) * far, std::sin(angle) * far, 0));
    }
    if (std::exchange(isRainbow_, false)) rainbow(place);
    if (radius > 4) veil_->show({1, 1, 1, 0.55f}, 0.02, 0, 0.08);
    shake(force);
    pushAway(place, radius);
    LevelSounds::play(radius > 4 ? "explosion_big" : "explosion");
}

// The light of many blasts at once would hide the board.
bool BonusShow::mayShine(float area) {
    constexpr float most = 20; // cells, more or less
    double now = Time::now();
    std::erase_if(lights_, [now](auto& light) { return now - light.time > 0.4; });
    float sum = area;
    for (auto& light : lights_) sum += light.area;
    if (!lights_.empty() && sum >= most) return false;
    lights_.push_back({now, area});
    return true;
}

void BonusShow::shake(float force) {
    Curve x, y;
    for (int i = 0; i <= 8; ++i) {
        float share = float(i) / 8, strength = (0.015f + 0.015f * force) * (1 - share);
        x.add(share, (i % 2 ? strength : -strength));
        y.add(share, (i % 4 < 2 ? strength : -strength) * 0.7f);
    }
    VibrationController::vibrate(std::lround(1000 * vibrationTime * force));
    shaker_->shakeIt({0.25 + 0.05 * double(force), x, y});
}

// What stands around the crater is thrown back and springs home.
void BonusShow::pushAway(Vec3 place, int radius) {
    auto grid = InGameGrid::live();
    for (auto& position : grid->currentSector().allCellPositionList()) {
        auto& block = position->block();
        if (!block || !block->dynamic() || block->isCollapsing()) continue;
        Vec3 way = position->node()->position() - place;
        float distance = way.length() / grid->cellWidth, beyond = distance - float(radius);
        if (beyond < 0.1f || beyond > 2.6f) continue;
        Vec3 throwBack = way * (0.2f * (1 - beyond / 2.7f) / distance);
        animate(*block, 0.3, effects_->ringDelay * double(radius),
                [throwBack](SceneNode& picture, float share) {
                    float swing = std::sin(pi * std::sqrt(share)) * (1 - share * 0.5f);
                    picture.setLocalPosition(share < 1 ? throwBack * swing : Vec3());
                });
    }
}

// The rest of the board steps back while the two come together.
void BonusShow::onCombo(const Ref<CellPosition>& target, const Ref<CellPosition>& other, double seconds) {
    Vec3 middle = (target->node()->position() + other->node()->position()) / 2;
    veil_->show({0.02f, 0.08f, 0.2f, 0.5f}, 0.15, seconds - 0.15, 0.25);
    particles_->play("Gather", middle);
    LevelSounds::play("charge");
    isRainbow_ = std::ranges::all_of(std::array{target, other}, [](auto& position) {
        return position->block() && position->block()->blockModel->view == "multicolorBlock";
    });
    for (auto& position : {target, other}) {
        if (!position->block()) continue;
        if (auto view = position->block()->view.as<BlockView>())
            view->picture()->sortingOrder = BoardVeil::order + 3;
        Vec3 way = (middle - position->node()->position()) * 0.4f;
        animate(*position->block(), seconds, 0, [way, seconds](SceneNode& picture, float share) {
            float near = std::min(1.f, share * float(seconds) / 0.3f), size = 1 + 0.3f * near;
            picture.setLocalScale({size, size, 1});
            picture.setLocalPosition(way * near + Vec3(0.025f * std::sin(share * float(seconds) * 90), 0, 0));
        });
    }
}

// Beams shoot out both ways, one for each line.
void BonusShow::onLineBlast(const Line& line) {
    auto grid = InGameGrid::live();
    Vec3 middle = line.centre->node()->position();
    float length = grid->cellWidth * 1.2f *
                   float(std::max(grid->currentSector().width(), grid->currentSector().height()));
    for (int i = 0; i < line.width; ++i) {
        float aside = (float(i) - float(line.width - 1) / 2) * grid->cellWidth;
        auto beams = instantiate(Assets::load<SceneNode>("effects/LineBlast"), home_);
        beams->setPosition(middle + (line.isVertical ? Vec3(aside, 0, 0) : Vec3(0, aside, 0)));
        beams->setLocalEuler({0, 0, line.isVertical ? 90.f : 0.f});
        for (auto& beam : beams->allInChildren<SpriteRenderer>()) {
            float way = beam->node()->localScale().x;
            Tween::moveLocalX(beam->node(), length * way, 0.4).ease(Ease::OutQuad);
            Tween::scale(beam->node(), Vec3(way * 3.5f, 1.1f, 1), 0.15).from(Vec3(way * 0.5f, 1.3f, 1));
            Tween::alpha(beam->node(), 0, 0.15).delay(0.28);
        }
        Tween::call(beams, 0.8, [beams] { destroy(beams); });
    }
    particles_->play("BlastDebris", middle);
    shake(1.5f);
    LevelSounds::play("beam");
}

// Rings of all colours run over the whole board.
void BonusShow::rainbow(Vec3 place) {
    for (size_t i = 0; i < std::size(BonusFlights::colours); ++i) {
        auto ring = SceneNode::create("Ring", home_);
        auto picture = ring->add<SpriteRenderer>();
        picture->sprite = Assets::load<Sprite>("effects/ring");
        picture->sortingLayer = "explosion";
        picture->sortingOrder = 6;
        picture->colour = BonusFlights::colours[i];
        ring->setPosition(place);
        ring->setLocalScale({0, 0, 1});
        double delay = 0.09 * double(i);
        Tween::scale(ring, 14, 0.8).delay(delay).ease(Ease::OutQuad);
        Tween::alpha(ring, 0, 0.35).delay(delay + 0.45).onComplete([ring] { destroy(ring); });
    }
}

}
