/*
 * Lays out the row of parcels, counts down to the next bonus day and gives today's parcel on a
 * tap. init fills the window from the user data, and runs again when the timer ends or another
 * device's parcel is noticed, so each of its steps has to bear repeating. todays_ decides whether
 * a tap counts: showParcels sets it when a parcel can be taken, and the first tap empties it.
 */
#include "live/bonuses/DailyBonusPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "engine/base/Text.h"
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
    d.field("promise", &DailyBonusPopup::promise);
    d.field("timerViews", &DailyBonusPopup::timerViews);
    d.call("OnClaimClicked", &DailyBonusPopup::onClaimClicked);
}

// Also false when the scene has no field, so the popup can open elsewhere.
static bool isPandaHere() {
    auto field = S::di<IsoFieldController>();
    return field && std::ranges::any_of(field->isoAlives(), [](auto& person) {
               return person->node()->name == "panda" && person->isCharacterEnabled();
           });
}

void DailyBonusPopup::onCreate() {
    BonusPopup::onCreate();
    if (auto player = Player::data())
        listen(player->modificationsFromServerSynced, {this, &DailyBonusPopup::followOtherDevices});
}

// Again when a new day begins meanwhile, or another device takes today's parcel.
void DailyBonusPopup::init(std::shared_ptr<BonusModel> model) {
    model_ = std::dynamic_pointer_cast<DailyBonusModel>(model);
    if (!model_) return;
    // Has to come before showParcels: a stored row that can't be read gives no rewards, and the
    // window would show no parcels.
    model_->userData().prepareRewards();
    // The mark by which followOtherDevices later sees that a parcel was taken since this look.
    lastTaken_ = model_->userData().lastTimeStamp();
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

static std::string dayName(int daysFromNow) {
    if (daysFromNow < 2) return Localization::get(daysFromNow ? "parcel_tomorrow" : "parcel_today");
    auto day =
        std::chrono::floor<std::chrono::days>(DateTimeProvider::now()) + std::chrono::days(daysFromNow);
    // The ISO number runs from Monday as 1 to Sunday as 7, so a Wednesday asks for "weekday_3".
    return Localization::get("weekday_" + Text::toText(int(std::chrono::weekday(day).iso_encoding())));
}

void DailyBonusPopup::showParcels() {
    auto& data = model_->userData();
    auto rewards = data.rewards();
    // With nothing to take it is -1, which matches no day: no parcel is drawn as today's, and
    // todays_ stays empty.
    int today = data.isAvailable() ? data.consecutiveTimes() : -1;
    for (auto& view : std::exchange(rewardViews_, {})) destroy(view->node());
    todays_ = {};
    int next = data.consecutiveTimes(), last = int(rewards.size()) - 1;
    // In a row of seven with the third one due, the sizes add up to 1.6 + 1.3 + 5 * 0.8 = 6.9, and
    // the row is 6.9 * 118 = 814.2 wide.
    auto sizeOf = [&](int day) { return day == last ? 1.6f : day == today ? 1.3f : 0.8f; };
    constexpr float distance = 118; // of parcels of size 1
    float row = 0, x = 0;
    for (int day = 0; day <= last; ++day) row += sizeOf(day) * distance;
    for (int day = 0; day <= last; ++day) {
        auto view = instantiate(parcel->node(), parcels)->get<DailyBonusRewardView>();
        float size = sizeOf(day), width = size * distance;
        // Puts the middle of the parcel where it belongs in a row centred on 0. In that row the
        // first is 94.4 wide and stands at (94.4 - 814.2) / 2 = -359.9.
        view->node()->get<UiRect>()->setAnchoredPosition({x + (width - row) / 2, 0});
        x += width;
        using State = DailyBonusRewardView::State;
        view->initRewardView(*rewards[size_t(day)],
                             day == today ? State::Current
                             : day < next ? State::Received
                                          : State::Default,
                             size);
        // Once today's parcel is taken, the next one is a day away, hence the 1 added. With two
        // taken, the third says "today" while it can be had, and "tomorrow" after that.
        view->day->text = day < next ? "" : dayName(day - next + (today < 0));
        // Cancels the scale that initRewardView gave the parcel, so that all names are equally
        // large: 0.8 * 1.25 = 1.
        view->day->node()->setLocalScale({1 / size, 1 / size, 1});
        if (day == today) todays_ = view;
        rewardViews_.push_back(view);
    }
}

void DailyBonusPopup::startTimer() {
    // Made once and only started anew by later calls, so the handler isn't added twice.
    if (!bonusTimer_) {
        bonusTimer_ = NotScriptletTimer::create();
        bonusTimer_->timeOutEvent().add({this, [this](ITimer*) { init(model_); }});
    }
    auto left = model_->userData().futureNextDateTime() - DateTimeProvider::now();
    // Rounded up, 59.2 seconds to 60: ending early, the timer would call init while the old day
    // still lasts.
    bonusTimer_->beginCount(double(std::chrono::ceil<std::chrono::seconds>(left).count()));
    for (auto& view : timerViews) view->init(bonusTimer_);
}

void DailyBonusPopup::onDestroy() {
    bonusTimer_.reset();
    BonusPopup::onDestroy();
}

// init leaves one of the two buttons visible, and only a claim hides the active one as well.
bool DailyBonusPopup::isTaken() const { return !activeButton->isActive() && !inactiveButton->isActive(); }

void DailyBonusPopup::followOtherDevices() {
    // After a claim made here the time stamp differs too. Without isTaken the row would be built
    // anew while the player still reads the promise.
    if (model_ && !isTaken() && model_->userData().lastTimeStamp() != lastTaken_) init(model_);
}

// The first tap uses it up.
void DailyBonusPopup::onClaimClicked() {
    // Looks once more before giving: if another device has had today's parcel, init empties
    // todays_ and the tap ends here.
    followOtherDevices();
    if (!todays_) return;
    // Read before the reward is given, since the receipt saved with it raises the count. With two
    // of seven taken it is 3, the index of tomorrow's parcel; at the seventh it is 7, and no
    // promise is shown.
    int next = model_->userData().consecutiveTimes() + 1;
    std::exchange(todays_, {})->receiveReward(model_);
    activeButton->setActive(false);
    if (auto rewards = model_->userData().rewards(); size_t(next) < rewards.size()) {
        auto goods = rewards[size_t(next)]->modifications();
        promise->text = Localization::get("tomorrow_" + goods.at(0)->model_name_id);
        promise->node()->setActive(true);
    }
    startSteplet(closeOnceRead());
}

// Another one may have covered it meanwhile.
void DailyBonusPopup::onPopupAppeared() {
    BonusPopup::onPopupAppeared();
    if (isTaken()) startSteplet(closeOnceRead());
}

Steplet DailyBonusPopup::closeOnceRead() {
    // The longer wait leaves time to read the promise.
    co_yield RealSeconds{promise->node()->isActive() ? 1.8 : 0.5};
    closePopup();
}

}
