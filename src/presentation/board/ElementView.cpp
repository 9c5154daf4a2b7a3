#include "presentation/board/ElementView.h"

#include "core/registry/ExplosionsStorageParent.h"
#include "core/registry/SceneComponentProvider.h"
#include "presentation/hud/GoalFlights.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

template<class View> void ElementView<View>::onCreate() {
    animator_ = this->node()->template get<Animator>();
    sounds_ = this->node()->template get<ElementSounds>();
    picture_ = this->node()->template inChildren<SpriteRenderer>();
    layer_ = picture_->sortingLayer;
}

template<class View> void ElementView<View>::play(const char* trigger) {
    if (animator_) animator_->setTrigger(trigger);
}

template<class View> void ElementView<View>::show(const std::string& view, int lives) {
    view_ = view;
    look_ = ElementLooks::instance()->find(view);
    this->isDestroyed = isAlternativeDeath = false;
    place({}, {1, 1});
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
    auto own = sounds_ ? (*sounds_).*which : nullptr;
    const std::string& name = own ? own->soundEvent : usual;
    if (!name.empty()) LevelSounds::play(name);
}

template<class View> void ElementView<View>::die(bool withAnimation) {
    motion_.cancel();
    this->node()->setParent(S::di<ExplosionsStorageParent>()->node());
    if (!animator_ || !withAnimation) return destroySelf();
    animator_->setInt("lifeCount", 0); // no other motion comes in between
    animator_->setBool("isAlternativeDeath", isAlternativeDeath);
    animator_->setTrigger("destroy");
}

template<class View> void ElementView<View>::fly() {
    hear(&ElementSounds::soundOnStartFly);
    hear(&ElementSounds::soundOnFly);
    if (auto flights = S::di<GoalFlights>())
        flights->fly(picture_, view_, {this, &ElementView::onFlown});
    else
        onFlown();
}

template<class View> void ElementView<View>::onFlown() {
    hear(&ElementSounds::soundOnFlown);
    destroySelf();
}

template<class View> void ElementView<View>::destroySelf() {
    if (std::exchange(this->isDestroyed, true)) return;
    this->onSceneNodeDestroyed.raise(this);
    this->onSceneNodeDestroyed.clear();
    this->onReadyToRelease();
}

template class ElementView<AbstractBlockView>;
template class ElementView<AbstractCellView>;

}
