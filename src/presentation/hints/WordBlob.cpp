#include "presentation/hints/WordBlob.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(WordBlob) {
    d.base<Blob>();
    d.field("texts", &WordBlob::texts);
    d.field("words", &WordBlob::words);
    d.field("stay", &WordBlob::stay);
}

void WordBlob::display() {
    if (!texts.empty()) words->key = texts[said_++ % texts.size()];
    Rect board = InGameGrid::live()->currentSector().sectorRect();
    node()->setPosition(
        {board.centre().x, board.max().y - InGameGrid::live()->cellHeight / 2, node()->position().z});
    Tween::scale(node(), 1, 0.28).from(0.4f).ease(Ease::OutBack);
    Tween::call(node(), stay, {this, &WordBlob::hide});
    Blob::display();
    onBlobShown();
}

void WordBlob::hide() {
    finishDisplayEvent.raise(this);
    Tween::alpha(node(), 0, 0.2).onComplete({this, &WordBlob::destroySelf});
}

}
