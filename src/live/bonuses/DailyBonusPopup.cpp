#include "live/bonuses/DailyBonusPopup.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/ui/UiRect.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(DailyBonusPopup) {
    d.base<BonusPopup>();
    d.field("parcel", &DailyBonusPopup::parcel);
    d.field("parcels", &DailyBonusPopup::parcels);
    d.field("panel", &DailyBonusPopup::panel);
    d.field("panda", &DailyBonusPopup::panda);
    d.field("activeButton", &DailyBonusPopup::activeButton);
    d.field("inactiveButton", &DailyBonusPopup::inactiveButton);
    d.field("timerViews", &DailyBonusPopup::timerViews);
    d.call("OnClaimClicked", &DailyBonusPopup::onClaimClicked);
}

static bool isPandaHere() {
    auto field = S::di<IsoFieldController>();
    return field && std::ranges::any_of(field->isoAlives(), [](auto& person) {
               return person->node()->name == "panda" && person->isCharacterEnabled();
           });
}

// Again when a new day begins meanwhile.
void DailyBonusPopup::init(std::shared_ptr<BonusModel> model) {
    model_ = std::dynamic_pointer_cast<DailyBonusModel>(model);
    if (!model_) return;
    model_->userData().prepareRewards();
    panda->setActive(isPandaHere());
    if (!panda->isActive()) {
        auto rect = panel->get<UiRect>();
        rect->setAnchoredPosition({0, rect->anchoredPosition().y});
    }
    showParcels();
    activeButton->setActive(bool(todays_));
    inactiveButton->setActive(!todays_);
    startTimer();
}

void DailyBonusPopup::showParcels() {
    auto& data = model_->userData();
    auto rewards = data.rewards();
    int today = data.isAvailable() ? data.consecutiveTimes() : -1;
    for (auto& view : std::exchange(rewardViews_, {})) destroy(view->node());
    todays_ = {};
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
        rewardViews_.push_back(view);
    }
}

void DailyBonusPopup::startTimer() {
    if (!bonusTimer_) {
        bonusTimer_ = NotScriptletTimer::create();
        bonusTimer_->timeOutEvent().add({this, [this](ITimer*) { init(model_); }});
    }
    auto left = model_->userData().futureNextDateTime() - DateTimeProvider::now();
    bonusTimer_->beginCount(double(std::chrono::ceil<std::chrono::seconds>(left).count()));
    for (auto& view : timerViews) view->init(bonusTimer_);
}

void DailyBonusPopup::onDestroy() {
    bonusTimer_.reset();
    BonusPopup::onDestroy();
}

// The first tap uses it up.
void DailyBonusPopup::onClaimClicked() {
    if (!todays_) return;
    std::exchange(todays_, {})->receiveReward(model_);
    startSteplet(closeSoon());
}

Steplet DailyBonusPopup::closeSoon() {
    co_yield RealSeconds{0.5};
    closePopup();
}

}
