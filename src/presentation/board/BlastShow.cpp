/*
 * Turns the events of BonusEffects into particles, sounds, vibration and movement of the board.
 * Before a powder crate goes off the blocks around lean towards it; at the blast onBlast picks the
 * show by look, then shakes or heaves the board and pushes nearby blocks away. Blasts share
 * lights_, through which mayShine decides whether one gets its full show or a small one. Delayed
 * steps go through later, and block movements through movePicture.
 */
#include "presentation/board/BlastShow.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"
#include "level/blocks/bonus/BombBlock.h"
#include "presentation/board/PictureMotion.h"
#include "presentation/looks/LevelSounds.h"
#include "ui/sound/VibrationController.h"

namespace game {

DESCRIBE(BlastShow) {
    d.base<Scriptlet>();
    d.field("vibrationTime", &BlastShow::vibrationTime);
}

namespace {

Vec3 around(Vec3 middle, float angle, float far) {
    return middle + Vec3(std::cos(angle) * far, std::sin(angle) * far, 0);
}

}

void BlastShow::onCreate() {
    particles_ = std::make_unique<BoardEffects>(SceneNode::create("Blasts", node()));
    shaker_ = node()->add<GridShaker>();
    // Used without a check, so BonusEffects must be registered before this component is created.
    effects_ = S::di<BonusEffects>();
    effects_->preDestroyStarted.add({this, &BlastShow::onPreDestroy});
    effects_->blastStarted.add({this, &BlastShow::onBlast});
}

void BlastShow::onPreDestroy(const Ref<MagicCandyBlock>& bonus) {
    if (bonus->blockModel->blast == "powderCrate")
        leanTowards(bonus->node()->position(), bonus->radius() + 1);
}

// Two that join go off as the stronger of them would, but more so.
void BlastShow::onBlast(const Blast& blast) {
    // Capped, so that a blast of radius 9 shakes and shines no more than one of 6. The push below
    // takes the full radius.
    float force = float(std::min(blast.radius, 6));
    if (blast.look == "powderCrate") {
        powderCrate(blast);
    } else if (blast.look == "dynamite") {
        dynamite(blast);
    } else if (blast.look == "whirl") {
        particles_->play("WhirlBlast", blast.place, force);
        LevelSounds::play("explosion");
    } else if (blast.look == "bigFirework") {
        LevelSounds::play("explosion_big"); // its rockets are seen
    } else if (blast.look == "bomb" && blast.isCombo) {
        // A pair goes off twice, weaker and then stronger. At radius 4 the forces are 2.4 and 4.4,
        // so just the second gets the big sound. Both are bright without asking mayShine, and so
        // don't count against other blasts.
        bomb(blast.place, force * 0.6f, true);
        later(0.12, {this, [this, place = blast.place, force] { bomb(place, force * 1.1f, true); }});
    } else {
        bomb(blast.place, force, mayShine(force * force));
    }
    // A pair of powder crates lifts the board instead of shaking it, and so doesn't vibrate
    // either.
    blast.isCombo&& blast.look == "powderCrate" ? heave() : shake(force);
    pushAway(blast.place, blast.radius);
}

void BlastShow::bomb(Vec3 place, float force, bool isBright) {
    if (isBright) {
        particles_->play("Blast", place, force);
        particles_->play("BlastDebris", place, 0.9f + 0.1f * force);
    } else {
        particles_->play("ChainBlast", place);
    }
    LevelSounds::play(force > 4 ? "explosion_big" : "explosion");
}

// Three cracks, one after the other. Those of two run outwards in rings.
void BlastShow::dynamite(const Blast& blast) {
    Vec3 place = blast.place;
    float cell = InGameGrid::live()->cellWidth;
    bool isBright = mayShine(9);
    float size = isBright ? 1.25f : 0.9f;
    // Bright cracks lie at 90, 210 and 330 degrees, three quarters of a cell out. A dim blast has
    // the first alone.
    for (int i = 0; i < (isBright ? 3 : 1); ++i) {
        Vec3 crack = around(place, pi * (0.5f + float(i) * 2 / 3), 0.75f * cell);
        later(0.06 * i, {this, [this, crack, size] { particles_->play("Crack", crack, size); }});
    }
    // Rings of 5, 7 and 9 cracks at 1.5, 3 and 4.5 cells. The odd rings are turned by half a step,
    // so the cracks don't line up. A single dynamite skips the loop.
    for (int ring = 1; blast.isCombo && ring <= 3; ++ring)
        for (int i = 0, count = 3 + 2 * ring; i < count; ++i) {
            float angle = 2 * pi * (float(i) + 0.5f * float(ring % 2)) / float(count);
            Vec3 crack = around(place, angle, 1.5f * float(ring) * cell);
            later(0.1 * ring + 0.01 * i, {this, [this, crack] { particles_->play("Crack", crack, 0.9f); }});
        }
    if (isBright) flashCells(place, blast.radius);
    LevelSounds::play("dynamite");
}

// Fire shoots up and leaves a crater that glows. Two lift the whole board, and set all of it on fire.
void BlastShow::powderCrate(const Blast& blast) {
    // A pair is bright without asking mayShine, so it leaves no entry in lights_.
    bool isBright = blast.isCombo || mayShine(16);
    if (isBright) {
        particles_->play("Wave", blast.place, float(std::min(blast.radius, 6)));
        particles_->play("Pillar", blast.place, blast.isCombo ? 1.5f : 1.1f);
        particles_->play("CrateDebris", blast.place, blast.isCombo ? 1.3f : 1);
    } else {
        particles_->play("ChainBlast", blast.place);
        particles_->play("ChainPlanks", blast.place);
    }
    if (blast.takesAll) spreadFire(blast.place);
    LevelSounds::play("crate");
}

void BlastShow::spreadFire(Vec3 place) {
    auto grid = InGameGrid::live();
    Rect board = grid->currentSector().sectorRect();
    float cell = grid->cellWidth;
    for (int i = 0; i < 4; ++i) {
        // Four fires on the diagonals, 3.6 cells from the blast.
        Vec3 fire = around(place, pi * (0.25f + 0.5f * float(i)), 3.6f * cell);
        // Keeps the fire a cell inside the board. On a board narrower than two cells the upper
        // limit would fall below the lower one, which clamp doesn't allow, hence the max.
        fire.x = std::clamp(fire.x, board.x + cell, std::max(board.x + cell, board.x + board.width - cell));
        fire.y = std::clamp(fire.y, board.y + cell, std::max(board.y + cell, board.y + board.height - cell));
        later(0.2 + 0.06 * i, {this, [this, fire] {
                                   particles_->play("Pillar", fire, 0.9f);
                                   particles_->play("CrateDebris", fire, 0.8f);
                               }});
    }
    later(0.15, {this, [this, place] { particles_->play("Wave", place, 8); }});
}

// As the wave reaches them.
void BlastShow::flashCells(Vec3 place, int radius) {
    auto grid = InGameGrid::live();
    // One list for each whole distance from 0 to radius, hence the one more.
    std::vector<std::vector<Vec3>> rings(size_t(radius) + 1);
    for (auto& position : grid->currentSector().allCellPositionList()) {
        Vec3 middle = position->node()->position();
        // Rounded to the nearest ring: with radius 2 a cell 2.24 cells away still flashes, one
        // 2.83 away falls to ring 3 and is left out.
        auto ring = size_t(std::lround((middle - place).length() / grid->cellWidth));
        if (position->hasCell() && ring < rings.size()) rings[ring].push_back(middle);
    }
    // The lambda holds its own copy of the ring, because rings is gone by the time it runs.
    for (size_t i = 0; i < rings.size(); ++i)
        later(effects_->ringDelay * double(i), {this, [this, ring = rings[i]] {
                                                    for (Vec3 cell : ring)
                                                        particles_->play("CellFlash", cell);
                                                }});
}

// The board rises, hangs for a moment and drops as the wave passes.
void BlastShow::heave() {
    float high = 0.15f * InGameGrid::live()->cellHeight;
    // Over half a second: up after 0.1 s, held until 0.25 s, below the rest position at 0.33 s,
    // then a small bounce. It ends at 0, so the board comes to rest where it was.
    Curve leap{{0, 0}, {0.2f, high}, {0.5f, high}, {0.66f, -0.3f * high}, {0.84f, 0.12f * high}, {1, 0}};
    shaker_->shakeIt({0.5, {{0, 0}, {1, 0}}, leap});
}

// Many blasts at once share one light: more would hide the board, and take long to draw. At the end of a level they come
// one after the other.
bool BlastShow::mayShine(float area) {
    bool isEndShow = S::di<AbstractInGameCycleController>()->currentGameResult() == GameResult::preWin;
    float most = isEndShow ? 3 : 20; // cells, more or less
    double now = Time::now();
    // Lights older than 0.4 s are forgotten before the sum is taken.
    std::erase_if(lights_, [now](auto& light) { return now - light.time > 0.4; });
    float sum = area;
    for (auto& light : lights_) sum += light.area;
    // The first light is let through however large it is. Otherwise the sum decides: two areas of
    // 9 make 18 and both shine, a third would make 27 and is refused. In the end show the limit of
    // 3 lets a bomb of area 9 shine when no other light is left.
    if (!lights_.empty() && sum >= most) return false;
    // Refused blasts are not entered, so they don't keep later ones dark.
    lights_.push_back({now, area});
    return true;
}

void BlastShow::shake(float force) {
    Curve x, y;
    for (int i = 0; i <= 8; ++i) {
        // The strength falls to 0 at the last point, which brings the board back to its place.
        float share = float(i) / 8, strength = (0.015f + 0.015f * force) * (1 - share);
        x.add(share, (i % 2 ? strength : -strength));
        // Changes sign at every second point, where x does at each, so the board doesn't swing
        // along one line.
        y.add(share, (i % 4 < 2 ? strength : -strength) * 0.7f);
    }
    VibrationController::vibrate(std::lround(1000 * vibrationTime * force));
    shaker_->shakeIt({0.2 + 0.05 * double(force), x, y});
}

// For as long as the fuse burns. Not all that leans is pushed away by the blast, so it rights itself.
void BlastShow::leanTowards(Vec3 place, int radius) {
    auto grid = InGameGrid::live();
    for (auto& position : grid->currentSector().allCellPositionList()) {
        auto& block = position->block();
        Vec3 way = place - position->node()->position();
        float distance = way.length() / grid->cellWidth;
        // The lower bound leaves out the crate itself, and keeps the division below from meeting
        // 0.
        if (!block || !block->dynamic() || distance < 0.5f || distance > float(radius)) continue;
        // Dividing by the distance makes the lean the same for near and far blocks: 0.06 of a
        // cell.
        Vec3 lean = way * (0.06f / distance);
        movePicture(*block, effects_->fuse, 0, [lean](SceneNode& picture, float share) {
            picture.setLocalPosition(share < 1 ? lean * std::sin(pi / 2 * share) : Vec3());
        });
    }
}

void BlastShow::pushAway(Vec3 place, int radius, float force) {
    auto grid = InGameGrid::live();
    for (auto& position : grid->currentSector().allCellPositionList()) {
        auto& block = position->block();
        if (!block || !block->dynamic() || block->isCollapsing()) continue;
        Vec3 way = position->node()->position() - place;
        // Measured from the blast's edge, not its middle.
        float distance = way.length() / grid->cellWidth, beyond = distance - float(radius);
        // Blocks inside the blast are left alone, as are those more than 2.6 cells beyond it. With
        // a radius of 0 or more this also rules out a distance of 0 below.
        if (beyond < 0.1f || beyond > 2.6f) continue;
        // The throw weakens outwards: at force 1 about 0.19 of a cell right at the edge, and under
        // 0.01 at 2.6 cells.
        Vec3 throwBack = way * (0.2f * force * (1 - beyond / 2.7f) / distance);
        // Waits until the wave has run through the blast's own rings.
        movePicture(*block, 0.3, effects_->ringDelay * double(radius),
                    [throwBack](SceneNode& picture, float share) {
                        // The root puts the top of the sine at a quarter of the time, so the block
                        // is thrown fast and returns slowly.
                        float swing = std::sin(pi * std::sqrt(share)) * (1 - share * 0.5f);
                        picture.setLocalPosition(share < 1 ? throwBack * swing : Vec3());
                    });
    }
}

}
