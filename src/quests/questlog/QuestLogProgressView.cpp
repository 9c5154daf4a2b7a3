/*
 * Shows the progress of the current story day and fills the bar as quests are finished. setup()
 * starts with the bar at rest, shown_ equal to target_. notifiOnQuestAbandoned() raises target_
 * and sets the speed, and onFrame() moves shown_ after it. The gap between the two is what
 * isFilling() reports, so it also governs the sound.
 */
#include "quests/questlog/QuestLogProgressView.h"

#include "core/i18n/Localization.h"
#include "dialogue/database/QuestModel.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"
#include "quests/model/StoryDay.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(QuestLogProgressView) {
    d.base<Scriptlet>();
    d.field("progressBar", &QuestLogProgressView::progressBar);
    d.field("emblem", &QuestLogProgressView::emblem);
    d.field("percentLabel", &QuestLogProgressView::percentLabel);
    d.field("dayLabel", &QuestLogProgressView::dayLabel);
    d.field("locationName", &QuestLogProgressView::locationName);
    d.field("gift", &QuestLogProgressView::gift);
    d.field("timePerQuest", &QuestLogProgressView::timePerQuest);
}

void QuestLogProgressView::onCreate() { setup(); }

void QuestLogProgressView::setup() {
    auto today = StoryDay::current();
    currentLocation_ = today.location;
    if (!currentLocation_) return node()->setActive(false);
    locationName->text = parlivo::Field::lookupLocalizedValue(currentLocation_->fields, "Title");
    dayLabel->text = Text::format(Localization::get("day"), currentLocation_->id);
    constexpr float gap = 14;
    auto day = dayLabel->node()->get<UiRect>(), name = locationName->node()->get<UiRect>();
    // The name follows the day's text at its real width: a label at x = 20 with a text of 90 puts
    // it at 20 + 90 + 14 = 124.
    name->setAnchoredPosition(
        {day->anchoredPosition().x + dayLabel->textSize().x + gap, name->anchoredPosition().y});
    emblem->sprite = Assets::load<Sprite>("story/days/round_" + Text::toText(currentLocation_->id));
    target_ = today.progress;
    shown_ = float(target_);
    show();
}

void QuestLogProgressView::notifiOnQuestAbandoned(const QuestModel& quest) {
    if (!currentLocation_ || quest.location != currentLocation_->id || !quest.questDelta) return;
    // Asked before target_ rises, so a quest that arrives while the bar still moves doesn't start
    // the sound a second time.
    if (!isFilling()) AudioManager::instance()->soundController().play("ProgressBar");
    target_ = std::min(100, target_ + quest.questDelta);
    // The whole remaining gap is spread over timePerQuest. From 40 to 60 in 0.8 s makes 25 per
    // second; if 20 more come at 50, the gap is 30 and the speed 37.5.
    speed_ = (float(target_) - shown_) / timePerQuest;
}

void QuestLogProgressView::onFrame() {
    if (!isFilling()) return;
    // The cap makes shown_ land exactly on target_, which ends isFilling(); the lines after the
    // second check therefore run once for each filling.
    shown_ = std::min(float(target_), shown_ + speed_ * float(Time::unscaledDelta()));
    show();
    if (isFilling()) return;
    AudioManager::instance()->soundController().stop("ProgressBar");
    if (isComplete()) Tween::scale(gift, 1.2f, 0.15).ease(Ease::OutQuad).pingPong(2).realTime();
}

void QuestLogProgressView::show() {
    progressBar->fillAmount = shown_ / 100;
    // Rounded up, so 40.2 reads "41%", while the bar itself gets the exact share of 0 to 1.
    percentLabel->text = Text::toText(int(std::ceil(shown_))) + "%";
}

}
