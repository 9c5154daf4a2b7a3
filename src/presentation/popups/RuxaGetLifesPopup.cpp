#include "presentation/popups/RuxaGetLifesPopup.h"

#include "core/steplets/TimeUtils.h"
#include "presentation/popups/PlayerWallet.h"

namespace game {

DESCRIBE(RuxaGetLifesPopup) {
    d.base<VexelUIPopup>();
    d.field("timerGO", &RuxaGetLifesPopup::timerGO);
    d.field("fullLivesGO", &RuxaGetLifesPopup::fullLivesGO);
    d.field("timerLabel", &RuxaGetLifesPopup::timerLabel);
    d.field("lifeLabel", &RuxaGetLifesPopup::lifeLabel);
}

void RuxaGetLifesPopup::onFrame() {
    auto life = PlayerWallet::of("life");
    if (!life) return;
    bool isGrowing = life->isRegenerationRequired() && !life->isInfinited();
    timerGO->setActive(isGrowing);
    fullLivesGO->setActive(!isGrowing);
    lifeLabel->text = life->isInfinited() ? "∞" : std::to_string(life->value());
    timerLabel->text = TimeUtils::timeSpanToString(std::chrono::seconds(life->timeToRestore()), "mm:ss");
}

}
