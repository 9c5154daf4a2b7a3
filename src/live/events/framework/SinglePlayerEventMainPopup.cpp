#include "live/events/framework/SinglePlayerEventMainPopup.h"

#include "lobby/ports/IPlayButton.h"

namespace game {

DESCRIBE(SinglePlayerEventMainPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("pbController", &SinglePlayerEventMainPopup::pbController);
    d.field("progressLabel", &SinglePlayerEventMainPopup::progressLabel);
    d.field("playText", &SinglePlayerEventMainPopup::playText);
    d.call("OnNextLevelClick", &SinglePlayerEventMainPopup::goToNextLevel);
}

void SinglePlayerEventMainPopup::onStart() {
    SinglePlayerEventStartPopup::onStart();
    if (singleEvent() && progressLabel)
        progressLabel->text = Text::toText(std::max(0, singleEvent()->levelsProgress())) + "/" +
                              Text::toText(singleEvent()->maxProgress());
    if (playText) playText->text = playLabel();
}

std::string SinglePlayerEventMainPopup::playLabel() {
    std::string next = IPlayButton::whatComesNext();
    return next.empty() ? Localization::get("good") : next;
}

void SinglePlayerEventMainPopup::onPopupAppeared() {
    SinglePlayerEventStartPopup::onPopupAppeared();
    fillProgressBar();
}

void SinglePlayerEventMainPopup::fillProgressBar() {
    if (!pbController || !singleEvent()) return;
    float share = singleEvent()->progress() / 100;
    pbController->fillProgressBar(share, share, false);
}

bool SinglePlayerEventMainPopup::onPlayButtonClicked() {
    if (isBusy()) return false;
    if (!singleEvent() || IPlayButton::whatComesNext().empty()) {
        onCloseButton();
        return false;
    }
    S::di<IPlayButton>()->hardClick();
    return true;
}

void SinglePlayerEventMainPopup::goToNextLevel() {
    closePopup();
    onPlayButtonClicked();
}

}
