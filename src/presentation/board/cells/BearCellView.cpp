/*
 * Fits one sprite to bears of different sizes and plays their way off the board. onDestroy does
 * not call the base class: it bursts, sounds and turns the picture upright by itself, and only
 * then calls die. fly shrinks or grows the picture before it leaves.
 */
#include "presentation/board/cells/BearCellView.h"

#include "core/registry/ExplosionsStorageParent.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/InGameGrid.h"
#include "level/cells/BearCell.h"
#include "presentation/board/BoardView.h"

namespace game {

DESCRIBE(BearCellView) {
    d.base<CellView>();
    d.field("alternateDeathRotationDuration", &BearCellView::alternateDeathRotationDuration);
    d.field("alternateDeathRotationCurve", &BearCellView::alternateDeathRotationCurve);
    d.field("flyingScaleTo", &BearCellView::flyingScaleTo);
    d.field("flyingScaleDuration", &BearCellView::flyingScaleDuration);
    d.field("flyingScaleCurve", &BearCellView::flyingScaleCurve);
}

void BearCellView::setModel(Ref<Cell> cell) {
    CellView::setModel(cell);
    auto bear = cell.as<BearCell>();
    auto grid = InGameGrid::live();
    float wide = float(bear->width()), high = float(bear->height()), size = std::min(wide, high);
    // Moves from the bear's first cell to the middle of its area: a bear 2 wide and 4 high goes
    // half a cell right and one and a half down.
    node()->setLocalPosition({(wide - 1) / 2 * grid->cellWidth, (1 - high) / 2 * grid->cellHeight, 0});
    // The shorter side gives the scale, as the sprite is one cell wide: 2 by 4 and 4 by 2 both
    // give 2.
    place({}, {size, size});
    picture()->node()->setLocalEuler({0, 0, wide > high ? -90.f : 0.f});
}

void BearCellView::onDestroy(const Ref<Cell>&) {
    S::di<BoardView>()->burst(look(), node()->position());
    hear(&ElementSounds::soundOnDestroy, look().sound);
    // Out of the cell's own nodes, so that the turn can go on apart from them.
    node()->setParent(S::di<ExplosionsStorageParent>()->node());
    picture()->sortingLayer = "flyingTarget";
    // An angle given as 270 becomes -90, so the picture turns a quarter back to 0 and not three
    // quarters.
    float turn = std::remainder(picture()->node()->localEuler().z, 360.f); // the short way
    Tween::rotateLocal(picture()->node(), {}, double(alternateDeathRotationDuration))
        .from(Vec3(0, 0, turn))
        .ease(alternateDeathRotationCurve)
        .onComplete({this, [this] { die(true); }});
}

void BearCellView::fly() {
    picture()->sprite = look().icon(1);
    Tween::scale(picture()->node(), flyingScaleTo, double(flyingScaleDuration))
        .ease(flyingScaleCurve)
        .onComplete({this, &BearCellView::leave});
}

}
