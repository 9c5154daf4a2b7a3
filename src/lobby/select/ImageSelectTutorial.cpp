#include "lobby/select/ImageSelectTutorial.h"

#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(ImageSelectTutorial) {
    d.base<Scriptlet>();
    d.field("arrow", &ImageSelectTutorial::arrow);
    d.field("blob", &ImageSelectTutorial::blob);
    d.field("arrowAppearPause", &ImageSelectTutorial::arrowAppearPause);
}

void ImageSelectTutorial::showTutorial(Ref<Button> acceptButton, std::vector<Ref<OptionView>> options) {
    acceptButton_ = std::move(acceptButton);
    options_ = std::move(options);
    node()->setActive(true);
    startSteplet(showArrows());
}

Steplet ImageSelectTutorial::showArrows() {
    for (auto& option : options_) {
        arrows_.push_back(createArrow(option->node(), 20));
        co_yield RealSeconds{arrowAppearPause};
    }
    for (auto& option : options_) option->toggle->interactable = true;
    co_yield nullptr;
    isWaiting_ = true;
    blob->setActive(true);
}

Ref<SceneNode> ImageSelectTutorial::createArrow(const Ref<SceneNode>& target, float raise) {
    auto copy = instantiate(arrow, arrow->parent());
    float half = target->get<UiRect>()->size().y / 2, height = copy->get<UiRect>()->size().y;
    copy->setPosition(target->position());
    copy->setLocalPosition(copy->localPosition() + Vec3(0, half + raise + height / 2));
    copy->setActive(true);
    Tween::moveLocalY(copy, copy->localPosition().y + 0.4f * height, 0.4)
        .ease(Ease::InOutSine)
        .pingPong(0)
        .realTime();
    return copy;
}

void ImageSelectTutorial::onOptionTouched() {
    if (!std::exchange(isWaiting_, false)) return;
    blob->setActive(false);
    for (auto& one : std::exchange(arrows_, {})) destroy(one);
    acceptButton_->interactable = true;
    arrows_.push_back(createArrow(acceptButton_->node(), 10));
}

void ImageSelectTutorial::onAcceptClicked() {
    for (auto& one : std::exchange(arrows_, {})) destroy(one);
    node()->setActive(false);
}

}
