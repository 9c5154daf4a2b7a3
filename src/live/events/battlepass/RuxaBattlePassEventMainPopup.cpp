#include "live/events/battlepass/RuxaBattlePassEventMainPopup.h"

#include "engine/ui/CanvasGroup.h"

namespace game {

DESCRIBE(RuxaBattlePassEventMainPopup) {
    using P = RuxaBattlePassEventMainPopup;
    d.base<BattlePassEventMainPopup>();
    d.field("boat", &P::boat);
    d.field("firstStop", &P::firstStop);
    d.field("swing", &P::swing);
}

void RuxaBattlePassEventMainPopup::objectiveInit(const PopupArguments& arguments) {
    BattlePassEventMainPopup::objectiveInit(arguments);
    scroll()->onScroll.add({this, &RuxaBattlePassEventMainPopup::onScrollView});
    boat->toLast();
    blob->node()->toLast();
    onScrollView({});
}

// The way winds: even stops lie higher.
Vec2 RuxaBattlePassEventMainPopup::wayAt(float stage) const {
    return {firstStop + tweenStep * stage, swing * std::cos(std::numbers::pi_v<float> * stage)};
}

void RuxaBattlePassEventMainPopup::place(const Ref<BattlePassPopupRewardViewContainer>& container) {
    Vec2 way = wayAt(float(container->index()));
    container->node()->get<UiRect>()->setAnchoredPosition({way.x, 0});
    Vec3 stop = container->stop->parent()->localPosition();
    container->stop->parent()->setLocalPosition({stop.x, way.y, stop.z});
}

void RuxaBattlePassEventMainPopup::focusOn(int stage, double seconds) {
    auto view = scroll()->node()->get<UiRect>();
    float room = scroll()->content->size().x - view->size().x;
    if (room <= 0) return;
    constexpr float share = 0.485f; // of the view lies to the left of the boat
    float to = std::clamp((wayAt(float(stage) + 0.5f).x - view->size().x * share) / room, 0.f, 1.f);
    focusUpdateController->updateFocus({to, 1}, seconds);
}

// It never hides a stop or its number: near one it lies beside it.
void RuxaBattlePassEventMainPopup::showBoat(float stage, double seconds) {
    float stop = std::floor(stage), place = stop + 0.48f + 0.1f * (stage - stop);
    if (event()->isAllStagesCompleted()) place = stop + 0.56f;
    auto set = [this](float place) {
        boatPlace_ = place;
        Vec2 way = wayAt(place);
        float rocking = 3 * std::sin(place * 25);
        boat->get<UiRect>()->setAnchoredPosition({way.x, way.y});
        boat->setLocalEuler({0, 0, rocking});
    };
    if (seconds > 0)
        Tween::value(node(), boatPlace_, place, seconds, {this, set}).ease(Ease::InOutSine).realTime();
    else
        set(place);
}

void RuxaBattlePassEventMainPopup::onScrollView(Vec2) {
    float left = -scroll()->content->node()->localPosition().x - scroll()->content->rect().min().x +
                 scroll()->node()->get<UiRect>()->rect().min().x;
    float right = left + scroll()->node()->get<UiRect>()->size().x;
    constexpr float margin = 70, ticket = 130, fading = 80; // they fade before they get below the ticket
    for (auto& container : rewardContainers()) {
        float x = wayAt(float(container->index())).x;
        container->node()->setActive(x > left + ticket && x < right + margin);
        if (auto group = container->node()->get<CanvasGroup>())
            group->alpha = std::clamp((x - left - ticket) / fading, 0.f, 1.f);
    }
    if (blob) blob->hide();
}

}
