#include "lobby/panels/PopupRewardObject.h"

#include "core/registry/ComponentProvider.h"
#include "engine/Engine.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(PopupRewardObject) {
    d.base<Scriptlet>();
    d.field("resourceViewFactoryMap", &PopupRewardObject::resourceViewFactoryMap);
    d.field("previewParent", &PopupRewardObject::previewParent);
    d.field("containers", &PopupRewardObject::containers);
    d.field("tutorial", &PopupRewardObject::tutorial);
    d.field("additionalObjects", &PopupRewardObject::additionalObjects);
    d.field("containerParent", &PopupRewardObject::containerParent);
    d.field("rays", &PopupRewardObject::rays);
}

Ref<PopupRewardObject> PopupRewardObject::create(const Ref<SceneNode>& blueprint,
                                                 const Ref<SceneNode>& parent,
                                                 std::shared_ptr<ProductModel> product) {
    auto reward = instantiate(blueprint, parent)->get<PopupRewardObject>();
    reward->node()->setActive(true);
    reward->setUpProductView(std::move(product));
    return reward;
}

void PopupRewardObject::onCreate() { setUp(); }

// The island may open anew while the reward flies. Who waits for it goes on.
void PopupRewardObject::onDestroy() {
    counters_.release();
    screen_.release();
    if (!Engine::isQuitting()) std::exchange(onHide_, {})();
}

void PopupRewardObject::setUp() {
    if (std::exchange(isSetUp_, true)) return;
    animatable_ = node()->get<AnimatableTriggerScriptlet>();
    for (auto& container : containers) container->init();
    hideAfterAnimation();
}

void PopupRewardObject::hideAfterAnimation() {
    for (auto& container : containers) container->setVisibility(false);
    additionalObjects.off();
    std::exchange(onHide_, {})();
}

void PopupRewardObject::setUpProductView(std::shared_ptr<ProductModel> product) {
    setUp();
    product_ = std::move(product);
    if (!resourceViewFactoryMap) return;
    if (suitableContainer_) suitableContainer_->free();
    for (auto& view : rewardViews_)
        if (view) destroy(view->node());
    rewardViews_ = resourceViewFactoryMap->buildProductRewardView(product_, previewParent);
    for (auto& view : rewardViews_) view->node()->setActive(true);
    suitableContainer_ = containerFor(int(rewardViews_.size()));
    if (suitableContainer_) suitableContainer_->addViews(rewardViews_);
}

Ref<PopupRewardViewsContainer> PopupRewardObject::containerFor(int things) const {
    for (bool isRow : {false, true})
        for (auto& container : containers)
            if (things && container->isRow() == isRow && (isRow || container->capacity() == things))
                return container;
    return {};
}

bool PopupRewardObject::liesBelow(const Ref<SceneNode>& other) const {
    for (auto above = node(); above; above = above->parent())
        if (above == other) return true;
    return false;
}

void PopupRewardObject::show(Action<> onHide, Ref<SceneNode> showPosition) {
    onHide_ = std::move(onHide);
    if (!suitableContainer_) return hideAfterAnimation();
    counters_ = FlyingRewardDestination::container()->freeze(product_->applicableModifications());
    if (!showPosition) showPosition = node()->parent() ? node()->parent() : node();
    Vec3 place = showPosition->position(), size = showPosition->localScale();
    if (auto popups = D::i<IPopupParentProvider>()) node()->setParent(popups->popupParent());
    if (containerParent && !liesBelow(showPosition)) {
        showPosition->setParent(containerParent);
        showPosition->setLocalScale(size);
    }
    node()->setLocalPosition({});
    node()->setLocalScale({1, 1, 1});
    suitableContainer_->node()->setPosition(place);
    if (rays) rays->setPosition(place);
    for (auto& container : containers) container->setVisibility(container == suitableContainer_);
    additionalObjects.on();
    if (auto animator = node()->get<Animator>()) animator->rebind();
    if (!tutorial) return animate("show", {this, &PopupRewardObject::fly});
    animate("show");
    tutorial->showTutorial({this, [this](const Ref<AbstractLobbyTutorial>&) { fly(); }});
}

void PopupRewardObject::animate(const std::string& trigger, Action<> onFinish) {
    if (!animatable_) return onFinish();
    animatable_->addAnimationCallback(std::move(onFinish));
    animatable_->startAnimation(trigger);
}

void PopupRewardObject::fly() {
    if (auto screen = D::i<IUILocker>()) screen_ = screen->lockGui();
    auto flight =
        FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(suitableContainer_->node()));
    flight->animationCompleted.add({this, &PopupRewardObject::onFlown});
    flight->play();
    if (auto animator = node()->get<Animator>()) animator->setInt("container", int(rewardViews_.size()));
    animate("givereward");
}

void PopupRewardObject::onFlown() {
    animate("hide", {this, [this] {
                         if (!Ref(this)) return;
                         screen_.release();
                         hideAfterAnimation();
                         destroy(node());
                     }});
}

void PopupRewardObject::hide(bool fast) {
    if (fast) return hideAfterAnimation();
    animate("hide", {this, &PopupRewardObject::hideAfterAnimation});
}

}
