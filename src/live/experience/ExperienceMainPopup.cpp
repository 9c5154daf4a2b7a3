#include "live/experience/ExperienceMainPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "live/experience/ExperienceController.h"

namespace game {

DESCRIBE(ExperienceMainPopup) {
    using T = ExperienceMainPopup;
    d.base<VexelUIPopup>();
    d.field("progressBar", &T::progressBar);
    d.field("progress", &T::progress);
    d.field("currentLevel", &T::currentLevel);
    d.field("nextPicture", &T::nextPicture);
    d.field("levelView", &T::levelView);
    d.field("room", &T::room);
    d.field("levelsScroll", &T::levelsScroll);
}

void ExperienceMainPopup::onStart() {
    auto ranks = D::i<ExperienceController>();
    if (!ranks || !ranks->isInitialized() || !ranks->enabled()) return closePopup();
    VexelUIPopup::onStart();
    updatePopupView();
    startSteplet(showLevels());
}

// One card a frame, while the window still appears.
Steplet ExperienceMainPopup::showLevels() {
    int count = int(D::i<ExperienceController>()->data().size());
    for (int i = 0; i < count; ++i) {
        levels_.push_back(
            instantiate(levelView->node(), levelView->node()->parent())->get<ExperiencePopupLevelView>());
        levels_.back()->init(i);
        co_yield nullptr;
    }
    instantiate(room, room->parent());
    co_yield nullptr; // the row has grown by then
    scrollToNext();
}

void ExperienceMainPopup::onResume(PopupState previous) {
    VexelUIPopup::onResume(previous);
    if (levels_.empty()) return;
    updatePopupView();
    scrollToNext();
}

void ExperienceMainPopup::updatePopupView() {
    auto ranks = D::i<ExperienceController>();
    int current = ranks->currentLvl();
    int needed = ranks->nearestAccumulatedProgress(); // more counts once this rank is taken
    progress->text = Text::format("{0} / {1}", std::min(ranks->globalCount(), needed), needed);
    currentLevel->text =
        current ? Text::format(Localization::get("level_n"), current) : Localization::get("ranks");
    progressBar->setCurrentValue(
        std::clamp(float(ranks->localCount()) / float(ranks->nearestProgress()), 0.f, 1.f));
    nextPicture->sprite =
        ExperiencePopupLevelView::pictureOf(std::min(current, int(ranks->data().size()) - 1));
    for (auto& level : levels_) level->updateView();
}

void ExperienceMainPopup::scrollToNext() {
    size_t next = size_t(D::i<ExperienceController>()->currentLvl());
    levelsScroll->show(levels_[std::min(next, levels_.size() - 1)]->node());
}

}
