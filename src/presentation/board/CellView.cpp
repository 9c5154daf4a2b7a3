/*
 * Ties a pooled picture to a cell: setModel shows the cell's look and subscribes to its events,
 * and from then on these drive the sounds, flashes, sprites and the end. The animation calls
 * giveBack and fly by the names given in describe.
 */
#include "presentation/board/CellView.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/CellPosition.h"
#include "presentation/board/BoardView.h"

namespace game {

DESCRIBE(CellView) {
    d.base<PoolableScriptlet>();
    d.call("destroySelf", &CellView::giveBack);
    d.call("fly", &CellView::fly);
}

void CellView::setModel(Ref<Cell> cell) {
    cell->view = this;
    IntVector2 place = *cell->cellPosition;
    bool isForEver = cell->lifeCount == 0; // its sprites take turns
    // Sprites 1 and 2 alternate like a chessboard: place (3, 4) gets 2, place (2, 4) gets 1.
    show(cell->cellModel->view, isForEver ? 1 + (place.x + place.y) % 2 : cell->lifeCount);

    cell->destroyEventHandler.add({this, &CellView::onDestroy});
    cell->damageEventHandler.add({this, &CellView::onDamage});
    cell->specialAction1EventHandler.add({this, [this] {
                                              play("onSomeAction");
                                              Tween::alpha(showWhite(1)->node(), 0, 0.5).from(0.6f);
                                          }});
    cell->onAlternativeDeathEventHandler.add({this, [this] { isAlternativeDeath = true; }});
    cell->onNormalDeathEventHandler.add({this, [this] { isAlternativeDeath = false; }});
}

// It rolls out over its place, or opens from the middle.
void CellView::onCarpetCreated(int direction) {
    static constexpr Vec2 ways[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    // A negative direction gives no way, so the picture stays centred and grows in both axes.
    Vec2 way = direction < 0 ? Vec2() : ways[direction];
    float half = picture()->sprite->size().x / 2;
    auto open = [this, way, half](float share) {
        // The shift keeps the edge it starts from in place. For direction 1 and a width of 1,
        // share 0.5 gives an offset of -0.25 at half the width, so the left edge stays at -0.5.
        place(way * (half * (share - 1)), {way.y == 0 ? share : 1, way.x == 0 ? share : 1});
    };
    // Closes it at once, so that it isn't seen whole before the tween's first step.
    open(0);
    motion_ =
        Tween::value(node(), 0, 1, 0.25, {this, open}).ease(direction < 0 ? Ease::OutBack : Ease::OutQuad);
}

void CellView::onDestroy(const Ref<Cell>&) {
    // Before die, which takes the node from its parent and may give it back at once.
    S::di<BoardView>()->burst(look(), node()->position());
    hear(&ElementSounds::soundOnDestroy, look().sound);
    die(true);
}

void CellView::onDamage(const Ref<Cell>& cell) {
    if (cell->lifeCount > 0) showLives(cell->lifeCount);
    play("damage");
    hear(&ElementSounds::soundOnDamage, look().sound);
    if (cell->lifeCount > 0) hear(&ElementSounds::soundOnIdle);
}

}
