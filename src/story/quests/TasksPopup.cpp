/*
 * Fills the rows once when the popup opens, and after that refreshes only the building time on
 * each frame. What is shown comes from StoryTasks, and the buttons act on it after closing the
 * popup.
 */
#include "story/quests/TasksPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/ui/UiRect.h"
#include "lobby/ports/IPlayButton.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "story/quests/StoryTasks.h"

namespace game {

DESCRIBE(TasksPopup) {
    d.base<VexelUIPopup>();
    d.field("now", &TasksPopup::now);
    d.field("later", &TasksPopup::later);
    d.field("done", &TasksPopup::done);
    d.field("allDone", &TasksPopup::allDone);
    d.call("OnDoIt", &TasksPopup::onDoIt);
    d.call("OnHurry", &TasksPopup::onHurry);
}

void TasksPopup::onStart() {
    VexelUIPopup::onStart();
    auto tasks = S::di<StoryTasks>();
    now->show(tasks->current());
    later->show(tasks->after());
    done->show(tasks->before());
    allDone->setActive(!tasks->current());
    // Must follow the rows and allDone, since only what is active counts towards the height.
    fitPanel();
    if (!tasks->current()) return;
    // The two halves of the row exclude each other: a button before payment, and the progress of
    // the building after it.
    now->open->setActive(!tasks->isPaid());
    now->building->setActive(tasks->isPaid());
    bool canPay = tasks->canPay();
    now->price->colour = canPay ? Colour(0.42f, 0.23f, 0.07f) : Colour(0.82f, 0.13f, 0.24f);
    now->buttonText->text = Localization::get(canPay ? "do_it" : "win_star");
    showTime();
}

// As high as its rows.
void TasksPopup::fitPanel() {
    constexpr float around = 131, gap = 9;
    // Two visible rows of 100 give 131 + 109 + 109 = 349.
    float height = around;
    for (auto& row : {now->node(), later->node(), done->node(), allDone})
        if (row->isActive()) height += row->get<UiRect>()->size().y + gap;
    auto panel = tweenTarget->get<UiRect>();
    panel->setSizeDelta({panel->size().x, height});
}

void TasksPopup::onFrame() {
    VexelUIPopup::onFrame();
    showTime();
}

void TasksPopup::showTime() {
    auto tasks = S::di<StoryTasks>();
    auto thing = tasks && tasks->isPaid() ? tasks->thing() : nullptr;
    auto* site = thing ? thing->buildingObject() : nullptr;
    // Without a building site the text and bar stay as they are; the check of the duration also
    // keeps the division below from dividing by zero.
    if (!site || site->buildDuration() <= 0) return;
    int seconds = int(site->secondsLeft());
    // With 125 of 500 seconds left this writes "2:05" and fills the bar to 0.75. Hours aren't
    // split off: 3700 seconds give "61:40".
    now->time->text = Text::format("{0}:{1:00}", seconds / 60, seconds % 60);
    now->bar->fillAmount = 1 - float(site->secondsLeft()) / float(site->buildDuration());
}

void TasksPopup::onDoIt() {
    // isOpen() has to be read before doIt(), which can change the state of the quest. An open task
    // that couldn't be done leads to the play button, to win a star; one that wasn't open just
    // closes the popup.
    bool wasOpen = S::di<StoryTasks>()->isOpen(), isDone = S::di<StoryTasks>()->doIt();
    closePopup();
    if (!isDone && wasOpen) S::di<IPlayButton>()->hardClick();
}

void TasksPopup::onHurry() {
    closePopup();
    if (auto thing = S::di<StoryTasks>()->thing()) S::di<IsoFieldController>()->showRushPopup(thing->name);
}

}
