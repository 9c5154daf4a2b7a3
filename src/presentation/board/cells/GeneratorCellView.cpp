/*
 * Mirrors a generator's forced queue as icons beside its cell. setModel hides the picture and
 * subscribes; updateViews then runs when the board is complete and after each generated block,
 * asks nextViews for the looks still to come and fills the slots from the front.
 */
#include "presentation/board/cells/GeneratorCellView.h"

#include "level/board/InGameGrid.h"
#include "level/generation/BlockGeneratorCell.h"

namespace game {

DESCRIBE(GeneratorCellView) {
    d.base<CellView>();
    d.field("slots", &GeneratorCellView::slots);
    d.field("distance", &GeneratorCellView::distance);
}

void GeneratorCellView::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    cell_ = cell;
    picture()->node()->setActive(false);
    cell.as<BlockGeneratorCell>()->blockGenerateEvent.add({this, &GeneratorCellView::onBlockGenerated});
    InGameGrid::live()->buildComplete.add({this, &GeneratorCellView::updateViews});
}

void GeneratorCellView::onBlockGenerated() {
    updateViews();
    if (picture()->node()->isActive()) play("damage");
}

void GeneratorCellView::updateViews() {
    if (!cell_) return;
    auto views = nextViews();
    picture()->node()->setActive(!views.empty());
    IntVector2 way = gravityToFallDir[int(cell_->cellPosition->gravityDir)];
    // Minus the fall direction moves it upstream: with a fall of (0, -1) and a distance of 0.72 it
    // sits at (0, 0.72) cell widths.
    node()->setLocalPosition(Vec2(float(-way.x), float(-way.y)) * (distance * InGameGrid::live()->cellWidth));
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->node()->setActive(i < views.size());
        // Slots beyond the list are switched off; looks beyond the last slot aren't shown.
        if (i < views.size()) slots[i]->sprite = ElementLooks::instance()->find(views[i])->icon(1);
    }
}

std::vector<std::string> GeneratorCellView::nextViews() const {
    std::vector<std::string> views;
    auto& generator = static_cast<const BlockGeneratorCell&>(*cell_);
    if (!generator.showsQueue) return views;
    for (auto& stack : generator.forcedGenerationBlockQueue)
        for (int id : stack) {
            auto model = InGameGrid::live()->blockBank().getModelById(id);
            // The queue may hold a kind repeatedly; only its first place counts, which keeps the
            // order of generation.
            if (model && !model->isBasicColored() && !std::ranges::count(views, model->view) &&
                ElementLooks::instance()->find(model->view))
                views.push_back(model->view);
        }
    return views;
}

}
