#include "presentation/board/BoardView.h"

#include "core/registry/ExplosionsStorageParent.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"
#include "presentation/board/BlockView.h"
#include "presentation/board/BoardFrame.h"
#include "presentation/board/BonusShow.h"

namespace game {

DESCRIBE(BoardView) { d.base<Scriptlet>(); }

void BoardView::onCreate() {
    session_ = node()->get<FMInGameCycleController>();
    SceneComponentProvider::registerComponent<BoardView>(this);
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
    focus_ = SceneNode::create("Focus", home_);
    auto marker = focus_->add<SpriteRenderer>();
    marker->sprite = Assets::load<Sprite>("board/focus");
    marker->sortingLayer = "blocks";
    marker->sortingOrder = -1;
    focus_->setActive(false);
    for (auto& sector : grid_->sectors()) frames_.push_back(BoardFrame::build(*grid_, sector, node()));
    grid_->visibilityChanged.add({this, &BoardView::showFrames});
    grid_->expandVisibility();
}

void BoardView::showFrames() {
    for (size_t i = 0; i < frames_.size(); ++i) frames_[i]->setActive(grid_->isInSight(int(i)));
}

void BoardView::fadeFrame(double delay, double seconds) {
    for (auto& piece : frames_[size_t(grid_->currentSector().sectorID())]->allInChildren<SpriteRenderer>())
        Tween::alpha(piece->node(), 0, seconds).delay(delay);
}

void BoardView::burst(const ElementLook& look, Vec3 place) {
    effects_->play(look.shard ? "Shards" : "Puff", place, 1, look.shard);
}

void BoardView::showFocus(const SceneNode& block, bool isInFocus) {
    focus_->setActive(isInFocus);
    if (isInFocus) focus_->setPosition(block.position());
}

// Now and then one block stirs while the player thinks, bonuses more often.
void BoardView::onFrame() {
    if (!grid_ || Time::now() < nextIdle_) return;
    nextIdle_ = Time::now() + chance_.range(1.f, 2.5f);
    if (!session_->isUserInterventionAwaiting() || session_->isSomethingHappening()) return;
    std::vector<Ref<Block>> blocks;
    for (auto& position : grid_->currentSector().allCellPositionList())
        if (auto block = position->block(); block && block->dynamic())
            blocks.insert(blocks.end(), block->blockModel->isSecondLevelItem() ? 10 : 1, block);
    if (blocks.empty()) return;
    static constexpr const char* ways[] = {"idle1", "idle2", "idle3"};
    auto& block = blocks[size_t(chance_.range(0, int(blocks.size())))];
    if (auto view = block->view.as<BlockView>()) view->play(ways[chance_.range(0, 3)]);
}

}
