#include "dialogue/barks/BubbleWidget.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/ports/IConversationStage.h"
#include "engine/ui/Canvas.h"

namespace game {

DESCRIBE(BubbleWidget) {
    d.base<Scriptlet>();
    d.field("appearTween", &BubbleWidget::appearTween);
    d.field("disappearTween", &BubbleWidget::disappearTween);
    d.field("tail", &BubbleWidget::tail);
    d.field("tailHeight", &BubbleWidget::tailHeight);
    d.field("tailInset", &BubbleWidget::tailInset);
    d.field("marginLeft", &BubbleWidget::marginLeft);
    d.field("marginRight", &BubbleWidget::marginRight);
    d.field("marginTop", &BubbleWidget::marginTop);
    d.field("marginBot", &BubbleWidget::marginBot);
}

void BubbleWidget::follow(Ref<SceneNode> left, Ref<SceneNode> right, bool isLeftPreferred) {
    left_ = std::move(left);
    right_ = std::move(right);
    isLeft_ = isLeftPreferred;
    place();
}

void BubbleWidget::appear() {
    if (!appearTween) return;
    appearTween->resetToBeginning();
    appearTween->playForward();
}

void BubbleWidget::disappear() {
    if (appearTween) appearTween->setEnabled(false);
    auto talks = D::i<IDialogueController>();
    bool isTalkBeginning =
        talks && talks->isConversationActive(); // behind which a still picture of the island lies
    if (!disappearTween || !isActive() || isTalkBeginning) return destroy(node());
    disappearTween->addOnFinished({node(), [node = node()] { destroy(node); }});
    disappearTween->playForward();
}

void BubbleWidget::place() {
    if (!left_ || !right_) return;
    if (auto canvas = node()->inParents<Canvas>()) canvas->rootCanvas()->fit(); // the camera may have moved
    Vec2 left = toSheet(left_->position()), right = toSheet(right_->position());
    Rect atLeft = placeAt(left, true), atRight = placeAt(right, false);
    float difference = coveredBy(atLeft) - coveredBy(atRight);
    if (difference != 0) isLeft_ = difference < 0;

    Rect place = isLeft_ ? atLeft : atRight;
    Vec2 tip = isLeft_ ? left : right;
    float inset = std::min(tailInset, place.width / 2);
    tip = {std::clamp(tip.x, place.x + inset, place.max().x - inset), place.y - tailHeight};
    if (tail) tail->setAnchoredPosition(tip - place.min());
    auto area = node()->get<UiRect>();
    area->setPivot({(tip.x - place.x) / place.width, (tip.y - place.y) / place.height});
    area->setAnchoredPosition(tip);
}

Rect BubbleWidget::placeAt(Vec2 tip, bool isLeft) const {
    Vec2 size = node()->get<UiRect>()->size();
    Vec2 corner = tip + Vec2(isLeft ? tailInset - size.x : -tailInset, tailHeight);
    auto sheet = node()->parent()->get<UiRect>();
    if (!sheet) return {corner, size};
    Vec2 min = sheet->rect().min() + Vec2(marginLeft, marginBot);
    Vec2 max = sheet->rect().max() - Vec2(marginRight, marginTop) - size;
    constexpr float besideHead = 16;
    if (corner.y > max.y) corner.x = tip.x + (isLeft ? -size.x - besideHead : besideHead); // no room above it
    return {{std::max(std::min(corner.x, max.x), min.x), std::max(std::min(corner.y, max.y), min.y)}, size};
}

// The area of all faces that lie behind it.
float BubbleWidget::coveredBy(const Rect& place) const {
    auto stage = S::di<IConversationStage>();
    float area = 0;
    for (const Rect& face : stage ? stage->faces() : std::vector<Rect>()) {
        Vec2 min = toSheet({face.x, face.y, 0}), max = toSheet({face.max().x, face.max().y, 0});
        float width = std::min(place.max().x, max.x) - std::max(place.x, min.x);
        float height = std::min(place.max().y, max.y) - std::max(place.y, min.y);
        area += std::max(width, 0.f) * std::max(height, 0.f);
    }
    return area;
}

}
