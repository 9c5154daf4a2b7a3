#include "level/goals/WinCondition.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/build/BlockFactoryController.h"
#include "level/session/build/CellFactoryController.h"

namespace game {

namespace {

// What counts as something else, too.
const std::map<std::string, std::string> countsAs{
    {"bv_box2", "bv_box1"},
    {"bv_box3", "bv_box1"},
    {"bv_box4", "bv_box1"},
    {"bv_box5", "bv_box1"},
    {"bv_chain2", "bv_chain1"},
    {"bv_chain3", "bv_chain1"},
    {"iceBlock2", "iceBlock1"},
    {"statueBlockView2", "statueBlockView1"},
    {"statueBlockView3", "statueBlockView1"},
    {"pearl2", "pearl"},
    {"cyanCrabBlock", "redCrabBlock"},
    {"greenCrabBlock", "redCrabBlock"},
    {"blueCrabBlock", "redCrabBlock"},
    {"yellowCrabBlock", "redCrabBlock"},
    {"purpleCrabBlock", "redCrabBlock"},
    {"lanternBlockBlueView", "lanternBlockView"},
    {"lanternBlockGreenView", "lanternBlockView"},
    {"lanternBlockPurpureView", "lanternBlockView"},
    {"lanternBlockRedView", "lanternBlockView"},
    {"lanternBlockYellowView", "lanternBlockView"},
    {"lanternBlockOrangeView", "lanternBlockView"},
    {"fireworkRed", "fireworkRandom"},
    {"fireworkPurple", "fireworkRandom"},
    {"fireworkGreen", "fireworkRandom"},
    {"fireworkCyan", "fireworkRandom"},
    {"fireworkYellow", "fireworkRandom"},
    {"fireworkBlue", "fireworkRandom"},
    {"bv_ice2", "bv_ice1"},
    {"bv_ice3", "bv_ice1"},
};

}

std::shared_ptr<WinCondition> WinCondition::Create(const std::shared_ptr<WinConditionModel>& model,
                                                   const Ref<InGameGrid>& grid) {
    std::shared_ptr<WinCondition> goal(new WinCondition(model, grid));
    if (!goal->read()) return nullptr;
    goal->listen();
    return goal;
}

bool WinCondition::read() {
    auto addView = [&](const std::shared_ptr<GridObjectModel>& target) {
        if (target) views_.push_back(target->View);
    };
    if (auto* blocks = dynamic_cast<const BlockWinConditionModel*>(winConditionModel.get())) {
        for (int id : blocks->TargetBlocks) addView(grid_->Level().GetBlockModelByID(id));
        required_ = blocks->TargetBlockCount;
    } else if (auto* cells = dynamic_cast<const CellWinConditionModel*>(winConditionModel.get())) {
        for (int id : cells->TargetCells) addView(InGameModel::ById(grid_->Level().CellBank, id));
        required_ = cells->TargetCellCount;
        isCell_ = true;
        makes_ = dynamic_cast<const MakeCellWinConditionModel*>(cells);
    }
    return !views_.empty();
}

void WinCondition::listen() {
    if (makes_) { // all that the board offers, less what is there already
        grid_->BuildComplete.add({this, [this] {
                                      required_ = current_ = 0;
                                      for (auto& position : grid_->globalCellPositionList())
                                          if (position->HasCell()) {
                                              ++required_;
                                              current_ +=
                                                  std::ranges::any_of(position->cells(), [&](auto& cell) {
                                                      return IsMatchedTarget(cell->cellModel->View);
                                                  });
                                          }
                                      ProgressChanged.raise();
                                  }});
        S::DI<CellFactoryController>()->onCellCreateEvent.add({this, [this](const Ref<Cell>& cell) {
                                                                   if (IsMatchedTarget(cell->cellModel->View))
                                                                       count(cell->node()->position(),
                                                                             cell->cellModel->View);
                                                               }});
    } else if (isCell_) {
        S::DI<CellFactoryController>()->onCellCreateEvent.add(
            {this, [this](const Ref<Cell>& created) {
                 if (!IsMatchedTarget(created->cellModel->View)) return;
                 created->DestroyEventHandler.add({this, [this](const Ref<Cell>& cell) {
                                                       count(cell->node()->position(), cell->cellModel->View);
                                                   }});
             }});
    } else {
        S::DI<BlockFactoryController>()->onCreateBlockEvent.add(
            {this, [this](const Ref<Block>& created) {
                 if (!IsMatchedTarget(created->blockModel->View)) return;
                 created->destroyEventHandler.add({this, [this](const Ref<Block>& block, bool isSilent) {
                                                       if (!isSilent)
                                                           count(block->node()->position(),
                                                                 block->blockModel->View);
                                                   }});
             }});
    }
}

bool WinCondition::IsMatchedTarget(const std::string& view) const {
    auto family = countsAs.find(view);
    return std::ranges::any_of(views_, [&](const std::string& target) {
        return target == view || (family != countsAs.end() && family->second == target);
    });
}

bool WinCondition::IsMatchedTarget(const CellPosition& position) const {
    auto isTarget = [&](const std::string& view) { return IsMatchedTarget(view); };
    if (isCell_)
        return std::ranges::any_of(position.cells(),
                                   [&](auto& cell) { return isTarget(cell->cellModel->View); });
    return std::ranges::any_of(position.BlockStack(),
                               [&](auto& block) { return isTarget(block->blockModel->View); });
}

void WinCondition::count(Vec3 from, const std::string& view) {
    if (current_ + flying_ >= required_) return;
    ++flying_;
    if (auto flights = S::DI<IGoalFlights>())
        flights->Fly(from, view, *this, {this, &WinCondition::land});
    else
        land();
}

void WinCondition::land() {
    --flying_;
    ++current_;
    ProgressChanged.raise();
}

}
