/*
 * Each late frame, gives a label the smallest letter size that it or a label beside it needs when
 * laid out alone. Sizes are measured from the one the label had at creation, so one frame's result
 * doesn't feed into the next.
 */
#include "ui/popups/EvenLetters.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "ui/popups/Popup.h"

namespace game {

DESCRIBE(EvenLetters) { d.base<Scriptlet>(); }

void EvenLetters::onCreate() {
    label_ = node()->get<Label>();
    size_ = label_->size;
    if (auto popup = node()->inParents<Popup>())
        window_ = popup->node().get();
    else if (auto canvas = node()->inParents<Canvas>())
        window_ = canvas->node().get();
}

void EvenLetters::onLateFrame() {
    if (label_->text.empty()) return;
    float size = sizeAlone();
    for (auto& other : Scenes::findAll<EvenLetters>())
        if (isBeside(*other)) size = std::min(size, other->sizeAlone());
    label_->size = size;
}

float EvenLetters::sizeAlone() {
    // Measures with size_, not label_->size, which may already be reduced; otherwise letters could
    // never grow again.
    alone_.set(label_->text,
               {.font = label_->font, .size = size_, .wrap = label_->wrap, .shrink = label_->shrink},
               label_->rect().size());
    return alone_.layout().letterSize();
}

bool EvenLetters::isBeside(const EvenLetters& other) const {
    if (&other == this || !other.label_ || other.window_ != window_ || other.size_ != size_ ||
        other.label_->text.empty())
        return false;
    Affine own = node()->world();
    // With size 40 and scale 1, labels less than 20 apart in height count as one row.
    return std::abs(other.node()->position().y - own.origin.y) < size_ / 2 * own.y.length();
}

}
