/*
 * Asks the wallet for the lives in each frame and shows either the timer or the sign for full
 * lives, so a life that arrives while the popup is open is seen without an event.
 */
#include "presentation/popups/RuxaGetLifesPopup.h"

#include "goods/claims/PlayerWallet.h"
#include "goods/views/FlyingRewardAnimation.h"

namespace game {

DESCRIBE(RuxaGetLifesPopup) {
    d.base<VexelUIPopup>();
    d.field("timerGO", &RuxaGetLifesPopup::timerGO);
    d.field("fullLivesGO", &RuxaGetLifesPopup::fullLivesGO);
    d.field("timer", &RuxaGetLifesPopup::timer);
    d.field("lifeLabel", &RuxaGetLifesPopup::lifeLabel);
    d.field("filmLife", &RuxaGetLifesPopup::filmLife);
    d.call("onLifeWatched", &RuxaGetLifesPopup::onLifeWatched);
}

void RuxaGetLifesPopup::onLifeWatched() {
    // A copy flies, so that the picture on the button stays for another film.
    auto life = instantiate(filmLife, filmLife->parent());
    FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(life))->play();
}

void RuxaGetLifesPopup::onFrame() {
    auto life = PlayerWallet::of("life");
    if (!life) return;
    // Infinite lives count as full: the timer is hidden and the label reads "∞".
    bool isGrowing = life->isRegenerationRequired() && !life->isInfinited();
    timerGO->setActive(isGrowing);
    fullLivesGO->setActive(!isGrowing);
    lifeLabel->text = life->isInfinited() ? "∞" : std::to_string(life->value());
    timer->initStatic(int(life->timeToRestore()));
}

}
