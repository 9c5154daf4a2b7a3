/*
 * What the views of blocks and cells have in common, from being shown to going back to the pool.
 * show makes a used view fresh again; afterwards it ends either through die, with or without an
 * animation, or through fly, leave and onFlown, when it was collected. Both ways lead to giveBack,
 * which tells the listeners and releases the view once.
 */
#include "presentation/board/ElementView.h"

#include "core/registry/ExplosionsStorageParent.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "level/board/InGameGrid.h"
#include "presentation/board/BoardView.h"
#include "presentation/hud/GoalFlights.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

template<class View> void ElementView<View>::onCreate() {
    animator_ = this->node()->template get<Animator>();
    sounds_ = this->node()->template get<ElementSounds>();
    picture_ = this->node()->template inChildren<SpriteRenderer>();
    // Kept because fly moves the picture to another layer, and show has to put it back.
    layer_ = picture_->sortingLayer;
}

template<class View> void ElementView<View>::play(const char* trigger) {
    if (animator_) animator_->setTrigger(trigger);
}

template<class View> void ElementView<View>::show(const std::string& view, int lives) {
    view_ = view;
    // The look is used without a test from here on, so every view name needs an entry in
    // ElementLooks.
    look_ = ElementLooks::instance()->find(view);
    this->isDestroyed = isAlternativeDeath = false;
    place({}, {1, 1});
    if (white_) destroy(white_->node());
    white_ = nullptr;
    picture_->colour = {};
    picture_->sortingLayer = layer_;
    picture_->sortingOrder = look_->order;
    showLives(lives);
}

template<class View> void ElementView<View>::showLives(int lives) {
    picture_->sprite = look_->spriteFor(lives);
    if (animator_) animator_->setInt("lifeCount", lives);
}

template<class View> void ElementView<View>::place(Vec2 offset, Vec2 scale) {
    picture_->node()->setLocalPosition(offset);
    picture_->node()->setLocalScale({scale.x, scale.y, 1});
}

template<class View>
void ElementView<View>::hear(Ref<SoundEvent> ElementSounds::*which, const std::string& usual) {
    // A sound set on the node itself goes before the usual one. With neither, nothing is played.
    auto own = sounds_ ? (*sounds_).*which : nullptr;
    const std::string& name = own ? own->soundEvent : usual;
    if (!name.empty()) LevelSounds::play(name);
}

template<class View> void ElementView<View>::die(bool withAnimation) {
    motion_.cancel();
    if (white_) white_->setEnabled(false);
    // Takes the dying view off the board's node, so that it can finish its animation elsewhere.
    this->node()->setParent(S::di<ExplosionsStorageParent>()->node());
    // With an animation giveBack isn't called here; the animation has to do so at its end.
    if (!animator_ || !withAnimation) return giveBack();
    animator_->setInt("lifeCount", 0); // no other motion comes in between
    animator_->setBool("isAlternativeDeath", isAlternativeDeath);
    animator_->setTrigger("destroy");
}

template<class View> Ref<SpriteRenderer> ElementView<View>::showWhite(float size) {
    if (white_) destroy(white_->node());
    white_ = SceneNode::create("White", picture_->node())->template add<SpriteRenderer>();
    white_->sprite = S::di<BoardView>()->silhouettes.of(picture_->sprite);
    white_->sortingLayer = picture_->sortingLayer;
    // A copy larger than the picture goes behind it and shows as a rim; one of the same size
    // covers it as a flash.
    white_->sortingOrder = picture_->sortingOrder + (size > 1 ? -1 : 1);
    white_->node()->setLocalScale({size, size, 1});
    return white_;
}

// What was collected bursts like all others; a small bright copy leaps out of it and leaves.
template<class View> void ElementView<View>::fly() {
    if (!S::di<BoardView>()) return onFlown(); // the level is being left
    hear(&ElementSounds::soundOnStartFly);
    constexpr float leap = 0.08f, fold = 0.08f; // seconds
    picture_->sprite = look_->icon(1);
    picture_->sortingLayer = "flyingTarget";
    picture_->sortingOrder = 1;
    showWhite(1.16f);
    // Brings any picture to 0.7 of a cell's width: one 1.4 cells wide gets the scale 0.5.
    float width = picture_->sprite->size().x, small = 0.7f * InGameGrid::live()->cellWidth / width;
    float large = isMelted() ? small : 1.2f;
    auto swell = [this, small, large](float seconds) {
        // The tween's value is the time itself: the scale runs from 0.7 * large at 0 to large at
        // 0.08, then to small at 0.16. If large equals small, the second half stands still.
        float size = seconds < leap ? lerp(0.7f * large, large, seconds / leap)
                                    : lerp(large, small, (seconds - leap) / fold);
        place({}, {size, size});
    };
    Tween::value(this->node(), 0, leap + fold, double(leap + fold), {this, swell})
        .onComplete({this, &ElementView::leave});
}

template<class View> bool ElementView<View>::isMelted() const {
    // Views whose type has no isGathering compile too, and count as not melted.
    if constexpr (requires { this->isGathering; }) return this->isGathering;
    return false;
}

template<class View> void ElementView<View>::leave() {
    auto flights = S::di<GoalFlights>();
    if (!flights) return onFlown();
    hear(&ElementSounds::soundOnFly);
    flights->fly(picture_, view_, {this, &ElementView::onFlown});
}

template<class View> void ElementView<View>::onFlown() {
    hear(&ElementSounds::soundOnFlown);
    giveBack();
}

template<class View> void ElementView<View>::giveBack() {
    // Several ways can end here for the same view; the flag lets the first through, and show
    // clears it for the next use.
    if (std::exchange(this->isDestroyed, true)) return;
    this->onSceneNodeDestroyed.raise(this);
    // The listeners belong to this use of the view and must not hear of the next one, so they go
    // before it is released.
    this->onSceneNodeDestroyed.clear();
    this->onReadyToRelease();
}

// The bodies above are compiled for these two types alone; a view of another type needs its own
// line here, or it won't link.
template class ElementView<AbstractBlockView>;
template class ElementView<AbstractCellView>;

}
