#include "presentation/board/ElementView.h"

#include "engine/base/Maths.h"
#include "level/session/grid/InGameGrid.h"
#include "presentation/board/ElementLooks.h"

namespace game {

DESCRIBE(ElementView) {
    d.base<Scriptlet>();
    d.call("destroySelf", &ElementView::destroySelf);
}

void ElementView::onCreate() {
    animator_ = node()->get<Animator>();
    picture_ = node()->get<SpriteRenderer>();
}

void ElementView::show(const ElementLook& look, int lives, bool isBlock) {
    look_ = &look;
    entry_ = nullptr;
    motion_.cancel();
    place({}, {1, 1});
    node()->setLocalRotation({});
    picture_->sortingLayer = isBlock ? "blocks" : "default";
    picture_->sortingOrder = look.order;
    picture_->colour = {};
    showLives(lives);
}

void ElementView::showLives(int lives) {
    picture_->sprite = look_->SpriteFor(lives);
    animator_->setInt("lifeCount", lives);
}

void ElementView::setModel(const Ref<Block>& block, const ElementLook& look) {
    show(look, block->lifeCount, true);
    block->damageEventHandler.add({this, [this](const Ref<Block>& hit) {
                                       showLives(hit->lifeCount);
                                       Play("damage");
                                   }});
    block->onFallEventHandler.add({this, &ElementView::onFallEvent});
    block->onFellEventHandler.add({this, &ElementView::onFellEvent});
    block->focusChangeEventHandler.add({this, &ElementView::onFocusChangeEvent});
    block->ShowHintAction.add({this, &ElementView::ShowHint});
    block->HideHintAction.add({this, &ElementView::HideHint});
}

void ElementView::setModel(const Ref<Cell>& cell, const ElementLook& look) {
    show(look, cell->lifeCount, false);
    cell->DamageEventHandler.add({this, [this](const Ref<Cell>& hit) {
                                      showLives(hit->lifeCount);
                                      Play("damage");
                                  }});
}

void ElementView::Farewell(const Ref<SceneNode>& newParent, Action<Ref<ElementView>> over) {
    farewellOver_ = std::move(over);
    motion_.cancel();
    entry_ = nullptr;
    node()->setParent(newParent);
    animator_->setInt("lifeCount", 0); // no other motion comes in between
    animator_->setTrigger("destroy");
}

void ElementView::onFallEvent(const Ref<Block>& block) {
    auto position = block->cellPosition;
    auto grid = InGameGrid::Live();
    IntVector2 way = gravityToFallDir[int(position->gravityDir)];
    fallWay_ = {float(way.x) * grid->cellWidth, float(way.y) * grid->cellHeight};
    Vec3 start = block->node()->localPosition();
    bool isOutside = start.xy().length() > 0.99f * fallWay_.length();
    if (isOutside && position->generator) entry_ = position;
}

void ElementView::change(DrawState& state) const {
    if (!entry_) return;
    constexpr float far = 100;
    Rect seen{-far, -far, 2 * far, 2 * far};
    Vec2 edge = fallWay_ * -0.58f; // the inner side of the frame
    if (edge.y > 0) seen.height = far + edge.y;
    if (edge.y < 0) seen.y = edge.y, seen.height = far - edge.y;
    if (edge.x > 0) seen.width = far + edge.x;
    if (edge.x < 0) seen.x = edge.x, seen.width = far - edge.x;
    state.clip =
        std::make_shared<DrawState::Clip>(DrawState::Clip{entry_->node()->world(), seen, state.clip});
}

void ElementView::onFellEvent(const Ref<Block>&) {
    entry_ = nullptr;
    motion_.cancel();
    motion_ = Tween::value(node(), 0, 1, 0.26, {this, &ElementView::squash});
}

// Flatter by a tenth with its foot on the ground, and softly back.
void ElementView::squash(float share) {
    float depth = 0.13f * std::sin(2 * pi * share) * (1 - share);
    bool isUpright = fallWay_.y != 0;
    Vec2 scale{1 + depth * 0.7f, 1 - depth};
    place(fallWay_ * (depth / 2), isUpright ? scale : Vec2(scale.y, scale.x));
}

void ElementView::onFocusChangeEvent(const Ref<Block>&, bool isInFocus) {
    if (isInFocus) Play("click");
}

// A block of the swap nods towards its new place, the others of the match breathe with it.
void ElementView::ShowHint(const Ref<Block>&, bool, IntVector2 direction) {
    hintWay_ = Vec2(float(direction.x), float(direction.y)) * InGameGrid::Live()->cellWidth;
    motion_.cancel();
    motion_ = Tween::value(node(), 0, 1, 1.3, {this, &ElementView::nod}).repeat(0);
}

void ElementView::nod(float share) {
    float depth = share < 0.6f ? std::pow(std::sin(pi * share / 0.6f * 2), 2.f) : 0;
    place(hintWay_ * (0.14f * depth), Vec2(1, 1) * (1 + 0.06f * depth));
}

void ElementView::HideHint() {
    motion_.cancel();
    place({}, {1, 1});
}

void ElementView::place(Vec2 offset, Vec2 scale) {
    node()->setLocalPosition(offset);
    node()->setLocalScale({scale.x, scale.y, 1});
}

}
