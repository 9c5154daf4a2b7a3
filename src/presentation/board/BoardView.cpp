/*
 * Sets up the pictures of a session and answers its events with light, particles and sound.
 * onCreate registers the view and makes the node for pictures and effects; the rest waits until
 * the session reports that it is loaded, when showBoard builds frames and scenery and binds the
 * handlers. Views of blocks call back into it for bursts, greetings and the focus. The focus only
 * notes the chosen block; onFrame then lights its reach.
 */
#include "presentation/board/BoardView.h"

#include "core/registry/ExplosionsStorageParent.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"
#include "level/params/BonusCellPositionDamagingControllerParams.h"
#include "presentation/board/BlockView.h"
#include "presentation/board/BonusShow.h"
#include "presentation/board/IdleAnimationManager.h"
#include "presentation/board/PathTiles.h"
#include "presentation/board/PictureMotion.h"
#include "presentation/board/WaterTiles.h"
#include "presentation/board/WayMarks.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(BoardView) { d.base<Scriptlet>(); }

void BoardView::onCreate() {
    session_ = node()->get<FMInGameCycleController>();
    SceneComponentProvider::registerComponent<BoardView>(this);
    // The factory and the effects both live on this node, so it comes first.
    home_ = SceneNode::create("Pictures", node());
    home_->add<ExplosionsStorageParent>();
    factory_ = home_->add<ElementViewFactory>();
    effects_ = std::make_unique<BoardEffects>(home_);
    session_->currentInGameStateChangeEventHandler.add({this, [this](InGameState, InGameState state) {
                                                            if (state == InGameState::loaded) showBoard();
                                                        }});
}

void BoardView::showBoard() {
    grid_ = session_->grid();
    node()->add<BonusShow>();
    node()->add<IdleAnimationManager>();
    session_->onBeforeDestroyBlockChains.add({this, &BoardView::onMatch});
    session_->shuffleStarted.add({this, &BoardView::onSwap});
    session_->pullRefused.add({this, &BoardView::onPullRefused});
    session_->matchCovered.add({this, &BoardView::onMatchCovered});
    focus_ = SceneNode::create("Focus", home_);
    auto marker = focus_->add<SpriteRenderer>();
    marker->sprite = Assets::load<Sprite>("board/focus");
    marker->sortingLayer = "blocks";
    marker->sortingOrder = -1;
    focus_->setActive(false);
    // showFrames and fadeFrame use the sector's number as an index here, so the frames must stay
    // in the order of the sectors.
    for (auto& sector : grid_->sectors()) frames_.push_back(frame.build(*grid_, sector, node()));
    scenery_ = SceneNode::create("Scenery", node());
    WaterTiles::build(*grid_, scenery_);
    PathTiles::build(*grid_, scenery_);
    WayMarks::build(*grid_, scenery_);
    if (grid_->level().windAnimation)
        for (auto& position : grid_->globalCellPositionList())
            position->windAnimator =
                instantiate(Assets::load<SceneNode>("board/Breeze"), position->node())->get<Animator>();
    // Bound before the sight is first expanded, so that a change reported by that call is not
    // missed.
    grid_->visibilityChanged.add({this, &BoardView::showFrames});
    grid_->expandVisibility();
}

void BoardView::showFrames() {
    for (size_t i = 0; i < frames_.size(); ++i) frames_[i]->setActive(grid_->isInSight(int(i)));
    // A piece shows if one sector is both in sight and has the piece's place in its rectangle; a
    // piece outside all the rectangles stays hidden.
    for (auto& piece : scenery_->children())
        piece->setActive(std::ranges::any_of(grid_->sectors(), [&](auto& sector) {
            return grid_->isInSight(sector.sectorID()) &&
                   sector.sectorRect().contains(piece->position().xy());
        }));
}

void BoardView::fadeFrame(double delay, double seconds) {
    // Only the alpha goes to 0; the nodes stay, and showFrames can still switch them.
    for (auto& piece : frames_[size_t(grid_->currentSector().sectorID())]->allInChildren<SpriteRenderer>())
        Tween::alpha(piece->node(), 0, seconds).delay(delay);
}

// They pop up row by row, from the lowest on, as soon as the curtain is open.
void BoardView::letBlocksIn() {
    constexpr double curtain = 0.3, row = 0.05, column = 0.012, seconds = 0.28;
    for (auto& position : grid_->currentSector().allCellPositionList()) {
        // Row 2, column 3 starts after 0.3 + 0.1 + 0.036 = 0.436 s.
        double delay =
            curtain + row * position->currentSectorLocalRow + column * position->currentSectorLocalCol;
        for (auto& block : position->blockStack()) {
            // Shrunk at once, or the block would stand there in full size until its delay is over.
            if (block->view) block->view->node()->setLocalScale({0, 0, 1});
            movePicture(*block, seconds, delay, [](SceneNode& picture, float share) {
                float size = Easing(Ease::OutBack)(share);
                picture.setLocalScale({size, size, 1});
            });
        }
    }
}

void BoardView::burst(const ElementLook& look, Vec3 place) {
    auto sounds = S::di<LevelSounds>();
    // Note 1 gives 1, note 4 gives 1.3, and from note 6 on it stays at 1.5. Without sounds the
    // size is 1.
    float size = 1 + 0.1f * float(sounds ? std::clamp(sounds->note() - 1, 0, 5) : 0); // of a cascade
    if (look.shards.empty()) return effects_->play("Puff", place, size);
    // The first shard is told from the others by its address, so the loop has to go by reference.
    for (auto& shard : look.shards)
        effects_->play(&shard == &look.shards[0] ? "Shards" : "MoreShards", place, size, shard);
}

void BoardView::throwOff(const Ref<Sprite>& part, Vec3 place) { effects_->play("Thrown", place, 1, part); }

// Each of many is greeted so briefly that nobody takes it for a blast.
void BoardView::greet(const Block& bonus) {
    // Measured from the last greeting, which each call replaces: of five that come 0.1 s apart the
    // first is large and the other four are small, however long the row gets.
    bool isOneOfMany = Time::now() - std::exchange(lastGreeting_, Time::now()) < 0.25;
    bool isStrong = bonus.blockModel->rank > 1;
    Vec3 place = bonus.node()->position();
    effects_->play("Born", place, isOneOfMany ? 0.6f : isStrong ? 1.6f : 1.3f);
    if (isStrong && !isOneOfMany) effects_->play("BornStrong", place);
}

// The blocks of a large figure meet in one light, from which the bonus comes. The largest make the board nod.
void BoardView::onMatch(const CellPositions& positions) {
    // Four blocks melt, five or more also bring the nod, which waits until the melting is over.
    // Each position must still hold its block, so this has to run before they are destroyed.
    if (positions.size() < 4) return;
    double seconds = double(BonusCellPositionDamagingControllerParams::instance()->gatheringDuration);
    for (auto& position : positions)
        if (auto view = position->block()->view.as<BlockView>();
            view && position->block()->blockModel->isBasicColored())
            view->melt(seconds);
    if (positions.size() < 5) return;
    auto nod = [this] {
        node()->get<GridShaker>()->shakeIt(
            {0.25, {{0, 0}, {1, 0}}, {{0, 0}, {0.3f, -0.03f}, {0.7f, 0.01f}, {1, 0}}});
    };
    Tween::call(node(), seconds, {this, nod});
}

void BoardView::onSwap(const Ref<CellPosition>& first, const Ref<CellPosition>& second, bool goesBack) {
    // A swap that stays needs no bump. Both blocks get the same way, since the squash depends on
    // its axis and not on its sign.
    if (!goesBack) return;
    for (auto& position : {first, second})
        if (auto view = position->block() ? position->block()->view.as<BlockView>() : nullptr)
            view->bump(IntVector2(*second) - IntVector2(*first));
}

// What holds and what is held both lie in the stack; each view chooses for itself between rattling
// and shaking.
void BoardView::onPullRefused(const Ref<CellPosition>& position, IntVector2 way) {
    for (auto& block : position->blockStack())
        if (auto view = block->view.as<BlockView>()) view->refuse(way);
    LevelSounds::play("held");
}

// The covers rattle, and some of them drips down.
void BoardView::onMatchCovered(const CellPositions& covered) {
    for (auto& position : covered) {
        auto view = position->block()->view.as<BlockView>();
        if (!view) continue;
        // Without a way only a block that has another inside moves; any other stays in place.
        view->refuse({});
        if (!view->look().shards.empty())
            effects_->play("Drip", position->node()->position(), 1, view->look().shards[0]);
    }
    LevelSounds::play("held");
}

void BoardView::showFocus(const LifeRef<Block>& block) {
    // The old light always goes, even if the same block is chosen again; onFrame lays a new one
    // where it is due.
    chosen_ = block;
    focus_->setActive(bool(block));
    if (block) focus_->setPosition(block->node()->position());
    if (reach_) destroy(reach_);
    reach_ = nullptr;
}

// Lights up what the chosen bonus would take.
void BoardView::showReach() {
    auto bonus = chosen_.as<MagicCandyBlock>();
    // This is asked in each frame, so reach_ keeps it from being built twice. A bonus in motion
    // has to come to rest first, and one with a radius below 2 gets no light.
    if (!bonus || reach_ || bonus->isTweening() || bonus->radius() < 2) return;
    reach_ = SceneNode::create("Reach", home_);
    for (auto& ring : bonus->getAffectedCellPositions(*bonus->cellPosition))
        for (auto& position : ring) {
            auto light = SceneNode::create("Light", reach_)->add<SpriteRenderer>();
            light->sprite = Assets::load<Sprite>("board/light");
            light->colour = {0.6f, 0.92f, 1, 0.55f};
            light->sortingLayer = "blocks";
            light->sortingOrder = -2; // below the blocks, which keep their colours
            light->node()->setPosition(position->node()->position());
        }
}

void BoardView::onFrame() {
    if (chosen_) showReach(); // a hit chooses its block only within a frame
}

}
