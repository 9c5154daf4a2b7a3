/*
 * Shows the next chest level with the time left until it opens, and plans a reminder for the
 * player. The timer is read anew for each use: every frame for the view, once in setUp() for the
 * reminder, and again when the popup has opened, to choose between its two forms.
 */
#include "lobby/panels/ChestPlayButton.h"

#include "core/i18n/Localization.h"
#include "core/ports/IDialogueController.h"
#include "core/ports/Reminders.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/base/Text.h"
#include "lobby/panels/ChestsPopup.h"
#include "models/config/RuxaResources.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ChestPlayButton) {
    d.base<Scriptlet>();
    d.field("levelLabel", &ChestPlayButton::levelLabel);
    d.field("timerView", &ChestPlayButton::timerView);
    d.call("Click", &ChestPlayButton::click);
}

void ChestPlayButton::onCreate() { SceneComponentProvider::registerComponent<ChestPlayButton>(this); }

void ChestPlayButton::setUp(std::shared_ptr<LvlModel> level) {
    lvlModel_ = std::move(level);
    node()->setActive(bool(lvlModel_));
    // With no level there is nothing to come back for, so both reminders go, whichever was
    // planned.
    if (!lvlModel_) {
        Reminders::cancel(haveChestsNotification);
        return Reminders::cancel(chestAwaitingNotification);
    }
    timer_ = D::i<BaseResourcesController>()->getTimer(RuxaResources::freeWheelSpinResourceName);
    if (levelLabel) levelLabel->text = lvlModel_->title();
    showTimer();
    remind();
}

// When the next level opens, or some day later, if one is open and nobody comes.
void ChestPlayButton::remind() const {
    constexpr int64_t someDay = 36 * 3600;
    bool isWaiting = timerValue() > 0;
    // Just one of the two reminders is to be pending, so the other kind is cancelled first. With
    // 7200 seconds left, chestAwaitingNotification is planned for then; with 0 left,
    // haveChestsNotification comes after 129600 seconds.
    Reminders::cancel(isWaiting ? haveChestsNotification : chestAwaitingNotification);
    if (isWaiting)
        Reminders::plan(chestAwaitingNotification, timerValue());
    else
        Reminders::plan(haveChestsNotification, someDay);
}

int ChestPlayButton::timerValue() const { return timer_ ? timer_->timeToRestore() : 0; }

void ChestPlayButton::showTimer() {
    timerView->label->node()->setActive(timerValue() > 0);
    timerView->initStatic(timerValue());
}

std::string ChestPlayButton::toTimeFormat(int minutes) {
    // 135 minutes give 2 and 15.
    return Text::format(Localization::get("time_h_m"), minutes / 60, minutes % 60);
}

void ChestPlayButton::click() {
    if (!D::i<IPopupManager>()->isPopupOpenedOrOpening()) hardClick();
}

void ChestPlayButton::hardClick() {
    auto talks = D::i<IDialogueController>();
    if (clicked_ || (talks && talks->isConversationActive())) return;
    // Set before the popup is asked for and reset when it is closed or aborted, so a second tap in
    // between opens nothing.
    clicked_ = true;
    auto setUpPopup = [this](const Ref<Popup>& popup) {
        auto chests = popup.as<ChestsPopup>();
        if (!chests) return;
        // Decided when the popup is there, not at the tap: a timer that ran out in the meantime
        // already gives the playable form.
        if (timerValue() > 0)
            chests->initDisabled(this);
        else
            chests->initStandart(levelsCompleteInEpisode, lvlModel_);
    };
    D::i<IPopupManager>()->openPopup(ChestsPopup::blueprintName,
                                     {.opened = {this, setUpPopup},
                                      .closed = {this, &ChestPlayButton::onPopupGone},
                                      .aborted = {this, &ChestPlayButton::onPopupGone}});
}

}
