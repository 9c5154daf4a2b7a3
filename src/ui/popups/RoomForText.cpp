/*
 * Measures the text each late frame against the height it was given at first, and passes only the
 * change in missing height on to the panel and its children.
 */
#include "ui/popups/RoomForText.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(RoomForText) { d.base<Scriptlet>(); }

void RoomForText::onCreate() {
    label_ = node()->get<Label>();
    height_ = label_->rect().height;
}

void RoomForText::onLateFrame() {
    whole_.set(label_->text,
               {.font = label_->font, .size = label_->size, .align = label_->align, .wrap = true},
               {label_->rect().width, height_});
    float more = std::max(whole_.layout().size().y - height_, 0.f);
    // For a height of 40, a text of 60 grows the panel by 20; a later one of 50 gives by = -10 and
    // shrinks it.
    if (more != more_) grow(more - std::exchange(more_, more));
}

void RoomForText::grow(float by) {
    auto own = node()->get<UiRect>(), panel = node()->parent()->get<UiRect>();
    float place = node()->localPosition().y;
    for (SceneNode* node : node()->parent()->children()) {
        auto rect = node->get<UiRect>();
        // Rects stretched vertically follow the panel through their anchors.
        if (!rect || rect->anchorMin().y != rect->anchorMax().y) continue;
        float away = rect == own ? 0 : node->localPosition().y > place ? by / 2 : -by / 2;
        // With by = 20, a node above the text should rise by 10. Anchored to the top edge (1) it
        // gets those 10 from the panel and is moved by 0; anchored to the middle (0.5) it is moved
        // by all 10.
        float withEdge = (rect->anchorMin().y - 0.5f) * by; // that far the panel takes it along by itself
        rect->setAnchoredPosition(rect->anchoredPosition() + Vec2(0, away - withEdge));
    }
    own->setSizeDelta(own->sizeDelta() + Vec2(0, by));
    panel->setSizeDelta(panel->sizeDelta() + Vec2(0, by));
}

}
