/*
 * Answers the events of BonusEffects with light, motion and sound, and sets up the other shows of
 * bonuses on a node of its own. Blocks don't move in the model meanwhile: movePicture shifts,
 * turns and scales their pictures within their cells. What is to stand out is lifted above the
 * veil by a sorting order counted from BoardVeil::order. A combo notes in isRainbow_ whether both
 * blocks are multicoloured, and the blast that follows reads and clears that, so the combo has to
 * be reported first.
 */
#include "presentation/board/BonusShow.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "level/blocks/bonus/VacuumBombBlock.h"
#include "presentation/board/BlockView.h"
#include "presentation/board/BonusFlights.h"
#include "presentation/board/FireworkShow.h"
#include "presentation/board/PictureMotion.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(BonusShow) { d.base<Scriptlet>(); }

void BonusShow::onCreate() {
    // First, because the particles, the veil and the other shows are hung on it.
    home_ = SceneNode::create("Bonus show", node());
    particles_ = std::make_unique<BoardEffects>(home_);
    blasts_ = node()->add<BlastShow>();
    veil_ = SceneNode::create("Veil", home_)->add<BoardVeil>();
    instantiate(Assets::load<SceneNode>("effects/BombCombo"), home_);
    home_->add<BonusFlights>();
    // startFirework looks for it on home_, so it must stay on this node.
    home_->add<FireworkShow>();
    SceneComponentProvider::registerComponent<BonusShow>(this);

    // Kept in a field because onPreDestroy reads the length of the fuse from it.
    effects_ = S::di<BonusEffects>();
    effects_->preDestroyStarted.add({this, &BonusShow::onPreDestroy});
    effects_->blastStarted.add({this, &BonusShow::onBlast});
    effects_->comboStarted.add({this, &BonusShow::onCombo});
    effects_->lineBlastStarted.add({this, &BonusShow::onLineBlast});
}

// It swells and trembles.
void BonusShow::onPreDestroy(const Ref<MagicCandyBlock>& bonus) {
    // A vacuum bomb gets its own motion instead; with both, two motions would set the same
    // picture's scale.
    if (auto vacuum = bonus.as<VacuumBombBlock>()) return startVacuum(*vacuum);
    movePicture(*bonus, effects_->fuse, 0, [](SceneNode& picture, float share) {
        float size = 1 + 0.35f * share;
        picture.setLocalScale({size, size, 1});
        // The sine runs through 25 radians, about four swings to each side, while the size grows
        // to 1.35.
        picture.setLocalPosition({0.03f * std::sin(share * 25), 0, 0});
    });
}

namespace {

// Twice round the middle, and back to where it goes off.
void orbit(const Block& bonus, Vec3 way, double seconds) {
    movePicture(bonus, seconds, 0, [way](SceneNode& picture, float share) {
        // The share is eased at both ends, and -4 pi makes two turns clockwise. Halfway one turn
        // is done and far is 1.35, so the picture stands on its own side, 1.35 times as far from
        // the middle as its cell. At the end the turn is whole and far is 1 again.
        float turn = -4 * pi * share * share * (3 - 2 * share), far = 1 + 0.35f * std::sin(pi * share);
        Vec3 turned{way.x * std::cos(turn) - way.y * std::sin(turn),
                    way.x * std::sin(turn) + way.y * std::cos(turn), 0};
        // The picture's position counts from its own cell, while the circle is reckoned from the
        // middle; taking way off translates one into the other. At share 0 this gives zero, so it
        // starts without a jump.
        picture.setLocalPosition(turned * far - way);
    });
}

}

// Plain blocks whirl into it and grow small; what a goal wants stays to be collected, and bonuses circle until it is
// their turn.
void BonusShow::startVacuum(const VacuumBombBlock& vacuum) {
    Vec3 middle = vacuum.node()->position();
    float seconds = float(vacuum.vacuumSeconds);
    veil_->show({0.05f, 0.02f, 0.15f, 0.45f}, 0.2, double(seconds) - 0.2, 0.2);
    if (auto view = vacuum.view.as<BlockView>()) view->picture()->sortingOrder = BoardVeil::order + 3;
    movePicture(vacuum, double(seconds), 0, [](SceneNode& picture, float share) {
        // The sine swells and falls within the first five sixths of the time: the size is about
        // 1.7 at share 0.42, 1.21 at 0.83, and 1.25 at the end.
        float size = 1 + 0.6f * std::sin(pi * std::min(1.f, share * 1.2f)) + 0.25f * share;
        picture.setLocalScale({size, size, 1});
        // Three turns clockwise, faster and faster, as the share is squared.
        picture.setLocalEuler({0, 0, -1080 * share * share});
    });
    for (auto& wave : vacuum.getAffectedCellPositions(*vacuum.cellPosition))
        for (auto& position : wave) {
            auto block = position->block();
            auto view = block ? block->view.as<BlockView>() : nullptr;
            // Empty cells, and blocks whose view is of another type, are passed over.
            if (!view) continue;
            Vec3 way = position->node()->position() - middle;
            // Other vacuum bombs are left out, and so is this one, whose picture already has its
            // motion from above.
            if (block.as<MagicCandyBlock>() && !block.as<VacuumBombBlock>()) {
                // Orders above the veil: plain blocks 2, the vacuum 3, bonuses 4. So plain blocks
                // slip behind the vacuum, and the circling bonuses pass in front of it.
                view->picture()->sortingOrder = BoardVeil::order + 4;
                orbit(*block, way, double(seconds));
            }
            if (!block->blockModel->isBasicColored() || block->isTarget()) continue;
            // Their pictures have shrunk into the middle by the time they die, so a burst or a
            // death animation in the cell would be out of place.
            view->useExplosionsOnDeath = view->useAnimationOnDeath = false;
            view->picture()->sortingOrder = BoardVeil::order + 2;
            // Near blocks start first, and the delay is taken off the time, so all of them arrive
            // together at the end. One that is 5 units away waits 0.6 seconds; of a vacuum of 2
            // seconds it has 1.4 left.
            double delay = 0.12 * double(way.length());
            movePicture(*block, double(seconds) - delay, delay, [way](SceneNode& picture, float share) {
                float turn = -2.5f * pi * share * share, left = 1 - share * share, size = 1 - 0.85f * share;
                Vec3 turned{way.x * std::cos(turn) - way.y * std::sin(turn),
                            way.x * std::sin(turn) + way.y * std::cos(turn), 0};
                // left falls from 1 to 0, so the position goes from zero, its own cell, to -way,
                // the middle. Halfway the block has turned by 112.5 degrees and is still three
                // quarters of its distance away.
                picture.setLocalPosition(turned * left - way);
                picture.setLocalScale({size, size, 1});
            });
        }
    LevelSounds::play("whirl");
}

// Two rainbow balls light up the whole board.
void BonusShow::onBlast(const Blast& blast) {
    // Read and cleared in one step, so one combo lights up one blast. Other blasts get nothing
    // here.
    if (!std::exchange(isRainbow_, false)) return;
    rainbow(blast.place);
    veil_->show({1, 1, 1, 0.55f}, 0.02, 0, 0.08);
}

// The rest of the board steps back while the two come together.
void BonusShow::onCombo(const Ref<CellPosition>& target, const Ref<CellPosition>& other, double seconds) {
    Vec3 middle = (target->node()->position() + other->node()->position()) / 2;
    veil_->show({0.02f, 0.08f, 0.2f, 0.5f}, 0.15, seconds - 0.15, 0.25);
    particles_->play("Gather", middle);
    LevelSounds::play("charge");
    // Asked now, while both blocks still lie in their cells. Any other pair writes false and so
    // clears what an earlier combo left.
    isRainbow_ = std::ranges::all_of(std::array{target, other}, [](auto& position) {
        return position->block() && position->block()->blockModel->view == "multicolorBlock";
    });
    for (auto& position : {target, other}) {
        if (!position->block()) continue;
        if (auto view = position->block()->view.as<BlockView>())
            view->picture()->sortingOrder = BoardVeil::order + 3;
        // Four tenths of the way to the middle: of two cells 1 apart, each picture moves 0.2,
        // which leaves 0.6 between them.
        Vec3 way = (middle - position->node()->position()) * 0.4f;
        movePicture(*position->block(), seconds, 0, [way, seconds](SceneNode& picture, float share) {
            // share * seconds is the time passed, so they draw near within 0.3 seconds and tremble
            // equally fast, however long the combo takes. With 0.6 seconds near is 1 from share
            // 0.5 on.
            float near = std::min(1.f, share * float(seconds) / 0.3f), size = 1 + 0.3f * near;
            picture.setLocalScale({size, size, 1});
            picture.setLocalPosition(way * near + Vec3(0.025f * std::sin(share * float(seconds) * 90), 0, 0));
        });
    }
}

void BonusShow::startFirework(Vec3 middle, const std::vector<Colour>& colours) {
    veil_->show({0.02f, 0.05f, 0.15f, 0.4f}, 0.2, 1, 0.5);
    home_->get<FireworkShow>()->start(middle, colours);
}

// Beams shoot out both ways, one for each line.
void BonusShow::onLineBlast(const Line& line) {
    auto grid = InGameGrid::live();
    Vec3 middle = line.centre->node()->position();
    // A fifth more than the longer side of the sector, so that a beam from its edge still crosses
    // all of it. A sector of 7 by 9 gives 10.8 cells.
    float length = grid->cellWidth * 1.2f *
                   float(std::max(grid->currentSector().width(), grid->currentSector().height()));
    for (int i = 0; i < line.width; ++i) {
        // Spreads the lines evenly about the centre: a width of 3 gives -1, 0 and 1 cells, a width
        // of 2 gives -0.5 and 0.5.
        float aside = (float(i) - float(line.width - 1) / 2) * grid->cellWidth;
        auto beams = instantiate(Assets::load<SceneNode>("effects/LineBlast"), home_);
        beams->setPosition(middle + (line.isVertical ? Vec3(aside, 0, 0) : Vec3(0, aside, 0)));
        beams->setLocalEuler({0, 0, line.isVertical ? 90.f : 0.f});
        for (auto& beam : beams->allInChildren<SpriteRenderer>()) {
            // The x scale also tells the direction, so a beam scaled by -1 flies the other way. It
            // must be read before the tween below changes it.
            float way = beam->node()->localScale().x;
            Tween::moveLocalX(beam->node(), length * way, 0.4).ease(Ease::OutQuad);
            Tween::scale(beam->node(), Vec3(way * 3.5f, 1.1f, 1), 0.15).from(Vec3(way * 0.5f, 1.3f, 1));
            Tween::alpha(beam->node(), 0, 0.15).delay(0.28);
        }
        Tween::call(beams, 0.8, [beams] { destroy(beams); });
    }
    particles_->play("BlastDebris", middle);
    blasts_->shake(1.5f);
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
        // The rings start 0.09 seconds apart, the last after 0.45. Each has scale 0 until then and
        // so can't be seen.
        double delay = 0.09 * double(i);
        Tween::scale(ring, 14, 0.8).delay(delay).ease(Ease::OutQuad);
        // The fade ends at delay + 0.8, just when the ring is fully grown, so it can be destroyed
        // there.
        Tween::alpha(ring, 0, 0.35).delay(delay + 0.45).onComplete([ring] { destroy(ring); });
    }
}

}
