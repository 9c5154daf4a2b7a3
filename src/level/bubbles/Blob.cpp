/*
 * Three flags lead a bubble from display() to a single destroyedEvent, and display() clears them
 * so that the same bubble can come again.
 */
#include "level/bubbles/Blob.h"

namespace game {

DESCRIBE(Blob) {
    d.base<Scriptlet>();
    d.field("hideAfterShow", &Blob::hideAfterShow);
    d.field("destroyAfterHide", &Blob::destroyAfterHide);
    d.call("Hide", &Blob::hide);
    d.call("Close", &Blob::close);
}

void Blob::display() {
    isShown_ = mustDie_ = isOver_ = false;
    beginDisplayEvent.raise(this);
    if (hideAfterShow) hide();
}

void Blob::hide() {
    if (isOver_) return;
    finishDisplayEvent.raise(this);
    if (destroyAfterHide) destroySelf();
}

void Blob::close() {
    if (isShown_)
        destroySelf();
    else
        mustDie_ = true;
}

void Blob::destroySelf() {
    // isOver_ is set before the event goes out, so a listener that calls back here raises nothing
    // twice.
    if (!std::exchange(isOver_, true)) destroyedEvent.raise(this);
}

void Blob::onBlobShown() {
    isShown_ = true;
    if (mustDie_) destroySelf();
}

}
