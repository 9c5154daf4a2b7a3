/*
 * Decides whether a won level may lead straight to the next one, and passes on the number of
 * calling quests. make() registers the object as INextLevelOffer, for which a shared pointer must
 * already own it.
 */
#include "quests/questlog/NextLevelOffer.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/GameParameters.h"
#include "dialogue/database/QuestModel.h"
#include "lobby/ports/IEventRewards.h"
#include "quests/questlog/QuestPopupButton.h"

namespace game {

DESCRIBE(NextLevelOffer) { d.implements<IStartService>().creates<IStartService>(); }

void NextLevelOffer::make() { ComponentProvider::registerComponent<INextLevelOffer>(shared_from_this()); }

bool NextLevelOffer::isNextLevelOffered() const {
    auto parameters = D::i<GameParameters>();
    auto manager = D::i<AbstractGEManager>();
    if (!parameters || !manager || IEventRewards::instance()->isAnyDue()) return false;
    // requiredQuest is the key of a parameter, and the parameter's value names the quest. A quest
    // without user data counts as not reached; every state from ReadyToBeAbandoned on is enough.
    auto quest =
        manager->getModelManager()->getModel<QuestModel>(parameters->data().getString(requiredQuest));
    return quest && quest->questUserData() &&
           quest->questUserData()->questState() >= QuestState::ReadyToBeAbandoned;
}

int NextLevelOffer::callingTasks() const { return QuestPopupButton::countCallingQuests(); }

}
