/*
 * Passes clicks on to the lobby's own play buttons, which are looked up in the scene at each
 * click, so no reference to them is kept here. The chest and level clicks can be called on their
 * own or through the one that chooses between them.
 */
#include "lobby/spare/BigPlayButtonMirror.h"

#include "core/ports/IDarkMode.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/panels/BigPlayButton.h"
#include "lobby/panels/ChestPlayButton.h"

namespace game {

DESCRIBE(BigPlayButtonMirror) {
    d.base<Scriptlet>();
    d.field("useChestPlayButton", &BigPlayButtonMirror::useChestPlayButton);
    d.call("PlayClick", &BigPlayButtonMirror::playClick);
    d.call("PlayLevelsClick", &BigPlayButtonMirror::playLevelsClick);
    d.call("PlayChestsClick", &BigPlayButtonMirror::playChestsClick);
    d.call("PlayDarkModeClick", &BigPlayButtonMirror::playDarkModeClick);
}

// With useChestPlayButton left at false this ends in BigPlayButton's hardClick, with true in that
// of ChestPlayButton.
void BigPlayButtonMirror::playClick() { useChestPlayButton ? playChestsClick() : playLevelsClick(); }

void BigPlayButtonMirror::playLevelsClick() {
    if (auto button = S::di<BigPlayButton>()) button->hardClick();
}

void BigPlayButtonMirror::playChestsClick() {
    if (auto button = S::di<ChestPlayButton>()) button->hardClick();
}

void BigPlayButtonMirror::playDarkModeClick() { IDarkMode::instance()->openDarkMode(); }

}
