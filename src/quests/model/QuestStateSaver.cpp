/*
 * Hooks onto QuestLog's announcements of quest states at start and turns each one into
 * modifications of that quest's user data, which the wallet then applies.
 */
#include "quests/model/QuestStateSaver.h"

#include "core/registry/ComponentProvider.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(QuestStateSaver) { d.implements<IStartService>().creates<IStartService>(); }

void QuestStateSaver::make() {
    ComponentProvider::registerComponent<QuestStateSaver>(shared_from_this()); // keeps it
    QuestLog::stateSet.add({this, &QuestStateSaver::saveQuestState});
}

void QuestStateSaver::saveQuestState(const std::string& questName, QuestState questState) const {
    auto quest = DialogueDatabaseController::instance()->masterDatabase()->getQuest(questName);
    auto model = quest ? quest->questModel.lock() : nullptr;
    // An unknown name, a quest whose model has expired or a model without user data ends here in
    // silence: nothing is written.
    if (!model || !model->questUserData()) return;
    PlayerWallet::apply(model->questUserData()->createQuestStateModifications(questState));
}

}
