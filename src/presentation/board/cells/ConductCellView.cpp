/*
 * Draws cables as joined areas, charged and uncharged ones apart. A cable that is placed or hit
 * redraws itself and its neighbours, since their borders depend on its charge too.
 */
#include "presentation/board/cells/ConductCellView.h"

#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(ConductCellView) {
    d.base<CellView>();
    d.field("lit", &ConductCellView::lit);
}

namespace {

// The first cable among the cells at a position, or an empty reference if there is none.
LifeRef<ConductCell> cableAt(const CellPosition& position) {
    for (auto& cell : position.cells())
        if (auto cable = cell.as<ConductCell>()) return cable;
    return {};
}

}

void ConductCellView::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    cable_ = cell.as<ConductCell>();
    Tween::call(node(), 0, {this, &ConductCellView::setUpAround}); // when it has its place
}

void ConductCellView::onDamage(const Ref<Cell>& cell) {
    CellView::onDamage(cell);
    setUpAround();
    LevelSounds::play("charge");
}

void ConductCellView::setUpAround() {
    if (!cable_) return;
    setUpView();
    // Neighbours get setUpView and not setUpAround: two cables side by side would otherwise call
    // each other without end.
    for (auto& near : neighbours(*cable_->cellPosition))
        if (auto cable = near ? cableAt(*near) : nullptr)
            if (auto view = cable->view.as<ConductCellView>()) view->setUpView();
}

void ConductCellView::setUpView() {
    // The name in lit must be a known look, as the result of find is used at once.
    auto& shown = cable_->isCharged() ? *ElementLooks::instance()->find(lit) : look();
    picture()->sprite = shown.spriteFor(1);
    dress(*picture(), shown.edges);
    AreaBorders::show(*cable_->cellPosition, [this](const CellPosition& near) {
        auto cable = cableAt(near);
        // A charged cable beside an uncharged one keeps its border; when that one is charged as
        // well, the two become one area.
        return cable && cable->isCharged() == cable_->isCharged();
    });
}

}
