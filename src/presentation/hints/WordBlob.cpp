/*
 * Claims the upper edge through a lock, pops its words in there and fades out after a while;
 * without the lock it destroys itself at once.
 */
#include "presentation/hints/WordBlob.h"

#include "engine/motion/Tween.h"
#include "presentation/looks/UpperEdge.h"

namespace game {

DESCRIBE(WordBlob) {
    d.base<Blob>();
    d.field("texts", &WordBlob::texts);
    d.field("words", &WordBlob::words);
    d.field("stay", &WordBlob::stay);
    d.field("strength", &WordBlob::strength);
}

void WordBlob::display() {
    Blob::display();
    onBlobShown();
    edge_ = UpperEdge::take(strength, {this, &WordBlob::destroySelf});
    if (!edge_) return destroySelf();
    // The counter outlives the bubble, so the next one goes on in the list: with three texts 0, 1,
    // 2, 0.
    if (!texts.empty()) words->key = texts[said_++ % texts.size()];
    Vec3 place = UpperEdge::place(0.44f);
    node()->setPosition({place.x, place.y, node()->position().z});
    Tween::scale(node(), 1, 0.2).from(0.6f).ease(Ease::OutBack);
    // The fade starts early by its own length: with 0.9 it begins at 0.75 and ends at 0.9.
    Tween::call(node(), stay - 0.15, {this, &WordBlob::hide});
}

void WordBlob::hide() {
    finishDisplayEvent.raise(this);
    Tween::alpha(node(), 0, 0.15).onComplete({this, &WordBlob::destroySelf});
}

}
