#include "presentation/board/BoardView.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/scene/Time.h"
#include "level/session/build/BlockFactoryController.h"
#include "level/session/build/CellFactoryController.h"
#include "presentation/board/BoardFrame.h"
#include "presentation/board/BonusShow.h"
#include "presentation/board/ElementLooks.h"

namespace game {

DESCRIBE(BoardView) { d.base<Scriptlet>(); }

void BoardView::onCreate() {
    session_ = node()->get<FMInGameCycleController>();
    home_ = SceneNode::create("Pictures", node());
    views_ =
        std::make_unique<ScriptletPool<ElementView>>(Assets::load<ElementView>("board/ElementView"), home_);
    effects_ = std::make_unique<BoardEffects>(home_);
    if (session_->CurrentInGameState() > InGameState::inited)
        showBoard();
    else
        session_->CurrentInGameStateChangeEventHandler.add({this, [this](InGameState, InGameState state) {
                                                                if (state == InGameState::loaded) showBoard();
                                                            }});
}

void BoardView::showBoard() {
    grid_ = session_->Grid();
    for (auto& position : grid_->globalCellPositionList()) {
        for (auto& cell : position->node()->allInChildren<Cell>()) showCell(cell);
        for (auto& block : position->BlockStack()) showBlock(block);
    }
    S::DI<CellFactoryController>()->onCellCreateEvent.add({this, &BoardView::showCell});
    S::DI<BlockFactoryController>()->onCreateBlockEvent.add({this, &BoardView::showBlock});
    node()->add<BonusShow>();
    grid_->GridSectorChanged.add({this, &BoardView::showSector});
    focus_ = SceneNode::create("Focus", home_);
    auto marker = focus_->add<SpriteRenderer>();
    marker->sprite = Assets::load<Sprite>("board/focus");
    marker->sortingLayer = "blocks";
    marker->sortingOrder = -1;
    focus_->setActive(false);
    showSector();
    hideOldSector();
}

// The sector before stays in sight until the camera has left it.
void BoardView::showSector() {
    for (auto& position : grid_->currentSector().allCellPositionList()) position->node()->setActive(true);
    oldFrame_ = std::exchange(frame_, BoardFrame::Build(*grid_, node()));
    Tween::call(node(), sectorChangeTime, {this, &BoardView::hideOldSector});
}

void BoardView::hideOldSector() {
    destroy(oldFrame_);
    for (auto& position : grid_->globalCellPositionList())
        position->node()->setActive(position->isInActiveSector());
}

void BoardView::FadeFrame(double delay, double seconds) {
    for (auto& piece : frame_->allInChildren<SpriteRenderer>())
        Tween::alpha(piece->node(), 0, seconds).delay(delay);
}

Ref<ElementView> BoardView::ViewOf(const Scriptlet& element) {
    for (auto* child : element.node()->children())
        if (auto view = child->get<ElementView>()) return view;
    return {};
}

Ref<ElementView> BoardView::takeView(const Ref<SceneNode>& parent) {
    ++livingViews_;
    auto view = views_->GetObject(parent);
    view->node()->setActive(true);
    return view;
}

void BoardView::release(const Ref<ElementView>& view) {
    --livingViews_;
    view->node()->setActive(false);
    view->node()->setParent(home_);
    views_->ReleaseObject(view);
}

void BoardView::showCell(const Ref<Cell>& cell) {
    auto look = ElementLooks::Instance()->Find(cell->cellModel->View);
    if (!look) return; // generators and walls
    if (cell->lifeCount > 0) {
        cell->DestroyEventHandler.add({this, &BoardView::onCellDestroyed});
        return takeView(cell->node())->setModel(cell, *look);
    }
    auto picture = cell->node()->add<SpriteRenderer>();
    IntVector2 place = *cell->cellPosition;
    picture->sprite = look->SpriteFor(1 + (place.x + place.y) % 2);
    picture->sortingOrder = look->order;
}

void BoardView::showBlock(const Ref<Block>& block) {
    const std::string& name = block->blockModel->View;
    auto look = ElementLooks::Instance()->Find(name);
    if (!look) return DebugConsole::Log("Nothing shows the block " + name, LogType::Warning, true);
    takeView(block->node())->setModel(block, *look);
    block->destroyEventHandler.add({this, &BoardView::onBlockDestroyed});
    block->focusChangeEventHandler.add({this, &BoardView::onFocusChange});
    block->OnGeneratedEventHandler.add({this, &BoardView::onBlockGenerated});
}

void BoardView::onBlockDestroyed(const Ref<Block>& block, bool isSilent) {
    auto view = ViewOf(*block);
    if (!view) return;
    Vec3 way = block->node()->position() - block->cellPosition->node()->position();
    bool isGathered = way.length() > grid_->cellWidth / 2; // it has gone into a bonus
    if (isSilent || isGathered) return release(view);
    view->Farewell(home_, {this, &BoardView::release});
    burst(*ElementLooks::Instance()->Find(block->blockModel->View), block->node()->position());
}

void BoardView::onCellDestroyed(const Ref<Cell>& cell) {
    auto view = ViewOf(*cell);
    if (!view) return;
    view->Farewell(home_, {this, &BoardView::release});
    burst(*ElementLooks::Instance()->Find(cell->cellModel->View), cell->node()->position());
}

void BoardView::burst(const ElementLook& look, Vec3 place) {
    effects_->Play(look.shard ? "Shards" : "Puff", place, 1, look.shard);
}

// A bonus has been made; what a generator drops comes with a fall.
void BoardView::onBlockGenerated(const Ref<Block>& block) {
    if (block->isCollapsing()) return;
    ViewOf(*block)->Play("generated");
    effects_->Play("Sparkle", block->node()->position());
}

void BoardView::onFocusChange(const Ref<Block>& block, bool isInFocus) {
    focus_->setActive(isInFocus);
    if (isInFocus) focus_->setPosition(block->node()->position());
}

// Now and then one block stirs while the player thinks, bonuses more often.
void BoardView::onFrame() {
    if (!grid_ || Time::now() < nextIdle_) return;
    nextIdle_ = Time::now() + chance_.range(1.f, 2.5f);
    if (!session_->IsUserInterventionAwating() || session_->IsSomethingHappening()) return;
    std::vector<Ref<Block>> blocks;
    for (auto& position : grid_->currentSector().allCellPositionList())
        if (auto block = position->block(); block && block->dynamic())
            blocks.insert(blocks.end(), block->blockModel->IsSecondLevelItem() ? 10 : 1, block);
    if (blocks.empty()) return;
    static constexpr const char* ways[] = {"idle1", "idle2", "idle3"};
    auto& block = blocks[size_t(chance_.range(0, int(blocks.size())))];
    if (auto view = ViewOf(*block)) view->Play(ways[chance_.range(0, 3)]);
}

}
