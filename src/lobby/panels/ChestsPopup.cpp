/*
 * Has two forms, chosen by which init method is called. initDisabled() keeps the button whose
 * timer it follows, and onFrame() then counts down and closes the popup at zero. initStandart()
 * keeps a level instead, which play() needs to open its goals; in the waiting form play() does
 * nothing.
 */
#include "lobby/panels/ChestsPopup.h"

#include "core/registry/ComponentProvider.h"
#include "lobby/panels/ChestPlayButton.h"
#include "lobby/panels/SeasonChests.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ChestsPopup) {
    d.base<VexelUIPopup>();
    d.field("chestsDisabled", &ChestsPopup::chestsDisabled);
    d.field("chestsClosed", &ChestsPopup::chestsClosed);
    d.field("chestsOpened", &ChestsPopup::chestsOpened);
    d.field("awardArea", &ChestsPopup::awardArea);
    d.field("resourceFactory", &ChestsPopup::resourceFactory);
    d.field("keyCountLabel", &ChestsPopup::keyCountLabel);
    d.field("playButton", &ChestsPopup::playButton);
    d.field("timerArea", &ChestsPopup::timerArea);
    d.field("timerLabel", &ChestsPopup::timerLabel);
    d.call("Play", &ChestsPopup::play);
}

void ChestsPopup::initDisabled(Ref<ChestPlayButton> button) {
    chestPlayButton_ = std::move(button);
    for (auto& chest : chestsDisabled) chest->setActive(true);
    for (auto* others : {&chestsClosed, &chestsOpened})
        for (auto& chest : *others) chest->setActive(false);
    awardArea->setActive(false);
    keyCountLabel->node()->setActive(false);
    playButton->interactable = false;
    timerArea->setActive(true);
    // Fills the label at once, so that no old text is seen until the next frame.
    onFrame();
}

void ChestsPopup::initStandart(int keyCount, std::shared_ptr<LvlModel> level) {
    lvlModel_ = std::move(level);
    keyCountLabel->text = std::to_string(keyCount) + "/" + std::to_string(SeasonChests::completeAt);
    int open = SeasonChests::getOpenChestsCount(keyCount);
    // One index serves all three lists, so the closed and disabled ones must be at least as long
    // as the opened one. With 2 open, chests 0 and 1 are shown opened and the rest closed.
    for (int i = 0; i < int(chestsOpened.size()); ++i) {
        chestsOpened[size_t(i)]->setActive(i < open);
        chestsClosed[size_t(i)]->setActive(i >= open);
        chestsDisabled[size_t(i)]->setActive(false);
    }
    awardArea->setActive(true);
    // The count of open chests is also the index of the next one: with 2 open, award(2) is shown.
    // When all are open there is no next award to build.
    if (open < SeasonChests::chests) resourceFactory->buildProductRewardView(SeasonChests::award(open));
}

void ChestsPopup::onFrame() {
    VexelUIPopup::onFrame();
    if (!chestPlayButton_) return;
    int seconds = chestPlayButton_->timerValue();
    // The minute that has begun is counted in full, so the label never shows zero: 59 seconds give
    // 1 minute, and 3599 give 1 hour and 0 minutes.
    timerLabel->text = ChestPlayButton::toTimeFormat(seconds / 60 + 1);
    if (seconds <= 0) closePopup();
}

void ChestsPopup::play() {
    if (lvlModel_)
        D::i<IPopupManager>()->openPopup(LevelTargetsPopup::blueprintName,
                                         {.opened = LevelTargetsPopup::level(lvlModel_)});
}

}
