#include "live/events/battlepass/BattlePassBarrelContainer.h"

namespace game {

DESCRIBE(BattlePassBarrelContainer) {
    d.base<Scriptlet>();
    d.field("progressBar", &BattlePassBarrelContainer::progressBar);
    d.field("progressLabel", &BattlePassBarrelContainer::progressLabel);
    d.field("currentStage", &BattlePassBarrelContainer::currentStage);
}

void BattlePassBarrelContainer::inject(Ref<BaseSinglePlayerEvent> event) {
    auto voyage = event.as<BattlePassEvent>();
    node()->setActive(voyage && !voyage->isNotReadyForIngame());
    if (!node()->isActive()) return;
    int miles = std::min(voyage->levelsProgress(), voyage->maxProgress());
    progressBar->setMaxValue(voyage->maxProgress());
    progressBar->setCurrentAbsoluteValue(miles);
    progressLabel->text = Text::toText(miles) + "/" + Text::toText(voyage->maxProgress());
    currentStage->text = Text::toText(voyage->currentStageIndex() + 1);
}

}
