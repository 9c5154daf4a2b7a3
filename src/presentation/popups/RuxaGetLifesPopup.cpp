#include "presentation/popups/RuxaGetLifesPopup.h"

#include "core/steplets/TimeUtils.h"
#include "presentation/scenarios/PlayerWallet.h"

namespace game {

DESCRIBE(RuxaGetLifesPopup) {
    d.base<VexelUIPopup>();
    d.field("timerGO", &RuxaGetLifesPopup::timerGO);
    d.field("fullLivesGO", &RuxaGetLifesPopup::fullLivesGO);
    d.field("timerLabel", &RuxaGetLifesPopup::timerLabel);
    d.field("lifeLabel", &RuxaGetLifesPopup::lifeLabel);
}

void RuxaGetLifesPopup::onFrame() {
    auto life = PlayerWallet::Of("life");
    if (!life) return;
    bool isGrowing = life->IsRegenerationRequired() && !life->IsInfinited();
    timerGO->setActive(isGrowing);
    fullLivesGO->setActive(!isGrowing);
    lifeLabel->text = life->IsInfinited() ? "∞" : std::to_string(life->Value());
    timerLabel->text = TimeUtils::TimeSpanToString(std::chrono::seconds(life->TimeToRestore()), "mm:ss");
}

}
