#include "live/events/framework/SinglePlayerEventMainPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/ports/IPlayButton.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(SinglePlayerEventMainPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("pbController", &SinglePlayerEventMainPopup::pbController);
    d.field("progressLabel", &SinglePlayerEventMainPopup::progressLabel);
    d.field("playText", &SinglePlayerEventMainPopup::playText);
}

void SinglePlayerEventMainPopup::onStart() {
    SinglePlayerEventStartPopup::onStart();
    if (singleEvent() && progressLabel)
        progressLabel->text = Text::toText(std::max(0, singleEvent()->levelsProgress())) + "/" +
                              Text::toText(singleEvent()->maxProgress());
    auto levels = RuxaLevelManager::instance();
    if (auto next = playText && levels ? levels->getLastAvailableLevel() : nullptr)
        playText->text = Text::format(Localization::get("play_level"), next->name());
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
    if (!singleEvent()) {
        onCloseButton();
        return false;
    }
    auto button = S::di<IPlayButton>();
    if (button) button->hardClick();
    return bool(button);
}

}
