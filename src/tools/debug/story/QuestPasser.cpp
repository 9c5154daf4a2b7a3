#include "tools/debug/story/QuestPasser.h"

#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(QuestPasser) {
    d.base<DebugSceneDependedTool>();
    d.field("starsText", &QuestPasser::starsText);
    d.field("skipAvailableQuestsButton", &QuestPasser::skipAvailableQuestsButton);
    d.field("spendAllStarsButton", &QuestPasser::spendAllStarsButton);
    d.field("skipCurrentLocationButton", &QuestPasser::skipCurrentLocationButton);
}

void QuestPasser::init() {
    DebugSceneDependedTool::init();
    stars_ = PlayerWallet::of(PlayerWallet::starResource);
    if (starsText) caption_ = starsText->text;
    if (stars_) listen(stars_->valueChangedEvent, {this, &QuestPasser::showStars});
    showStars();
    skipAvailableQuestsButton->onClick.add({this, &QuestPasser::skipAvailableQuests});
    spendAllStarsButton->onClick.add({this, &QuestPasser::spendAllStars});
    skipCurrentLocationButton->onClick.add({this, &QuestPasser::skipCurrentLocation});
}

void QuestPasser::showStars() {
    if (starsText && stars_) starsText->text = Text::format("{0} ({1})", caption_, stars_->balance());
}

void QuestPasser::skipAvailableQuests() { ToolHand::doActs("quests open"); }
void QuestPasser::spendAllStars() { ToolHand::doActs("quests paid"); }
void QuestPasser::skipCurrentLocation() { ToolHand::doActs("quests place"); }

}
