#include "live/bonuses/DailyBonusPopup.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/ui/UiRect.h"
#include "lobby/world/objects/IsoFieldController.h"

namespace game {

DESCRIBE(DailyBonusPopup) {
    d.base<BonusPopup>();
    d.field("parcel", &DailyBonusPopup::parcel);
    d.field("parcels", &DailyBonusPopup::parcels);
    d.field("panel", &DailyBonusPopup::panel);
    d.field("panda", &DailyBonusPopup::panda);
    d.field("take", &DailyBonusPopup::take);
    d.call("OnClaimClicked", &DailyBonusPopup::onClaimClicked);
}

static bool isPandaHere() {
    auto field = S::di<IsoFieldController>();
    return field && std::ranges::any_of(field->isoAlives(), [](auto& person) {
               return person->node()->name == "panda" && person->isCharacterEnabled();
           });
}

void DailyBonusPopup::init(std::shared_ptr<BonusModel> model) {
    model_ = std::dynamic_pointer_cast<DailyBonusModel>(model);
    if (!model_) return;
    auto& data = model_->userData();
    data.prepareRewards();
    auto rewards = data.rewards();
    int today = data.isAvailable() ? data.consecutiveTimes() : -1;
    take->setActive(today >= 0);
    panda->setActive(isPandaHere());
    if (!panda->isActive()) {
        auto rect = panel->get<UiRect>();
        rect->setAnchoredPosition({0, rect->anchoredPosition().y});
    }
    constexpr float distance = 116, roomOfToday = 20;
    for (int day = 0; day < int(rewards.size()); ++day) {
        auto view = instantiate(parcel->node(), parcels)->get<DailyBonusRewardView>();
        float x = (float(day) - float(rewards.size() - 1) / 2) * distance;
        if (today >= 0) x += day < today ? -roomOfToday : day > today ? roomOfToday : 0;
        view->node()->get<UiRect>()->setAnchoredPosition({x, 0});
        using State = DailyBonusRewardView::State;
        view->initRewardView(rewards[size_t(day)], day == today                    ? State::Current
                                                   : day < data.consecutiveTimes() ? State::Received
                                                                                   : State::Default);
        if (day == today) todays_ = view;
    }
}

// The first tap uses it up.
void DailyBonusPopup::onClaimClicked() {
    if (!todays_) return;
    std::exchange(todays_, {})->receiveReward(model_->userData().receipt());
    startSteplet(closeSoon());
}

Steplet DailyBonusPopup::closeSoon() {
    co_yield RealSeconds{0.5};
    closePopup();
}

}
