#include "presentation/board/CellView.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/grid/CellPosition.h"
#include "presentation/board/BoardView.h"

namespace game {

DESCRIBE(CellView) {
    d.base<PoolableScriptlet>();
    d.call("destroySelf", &CellView::destroySelf);
    d.call("fly", &CellView::fly);
}

void CellView::setModel(Ref<Cell> cell) {
    cell->view = this;
    IntVector2 place = *cell->cellPosition;
    bool isForEver = cell->lifeCount == 0; // its sprites take turns
    show(cell->cellModel->View, isForEver ? 1 + (place.x + place.y) % 2 : cell->lifeCount);

    cell->DestroyEventHandler.add({this, &CellView::onDestroy});
    cell->DamageEventHandler.add({this, &CellView::onDamage});
    cell->SpecialAction1EventHandler.add({this, [this] { Play("onSomeAction"); }});
    cell->OnAlternativeDethEventHandler.add({this, [this] { IsAlternativeDeath = true; }});
    cell->OnNormalDethEventHandler.add({this, [this] { IsAlternativeDeath = false; }});
}

void CellView::onDestroy(const Ref<Cell>&) {
    if (!IsAlternativeDeath) S::DI<BoardView>()->Burst(Look(), node()->position());
    die(true);
}

void CellView::onDamage(const Ref<Cell>& cell) {
    showLives(cell->lifeCount);
    Play("damage");
}

}
