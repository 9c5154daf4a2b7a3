/*
 * Carries each change of a quest's state from QuestLog into the data of the player. It hears of
 * them through QuestLog::stateSet, finds the model of the quest and has its user data turn the
 * state into modifications.
 */
#include "story/quests/model/QuestStateSaver.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "presentation/popups/PlayerWallet.h"
#include "story/dialogue/database/DialogueDatabaseController.h"
#include "story/dialogue/database/QuestLog.h"
#include "story/dialogue/database/QuestModel.h"
#include "story/dialogue/ports/IDelayedSaveManager.h"

namespace game {

DESCRIBE(QuestStateSaver) { d.implements<IStartService>().creates<IStartService>(); }

void QuestStateSaver::make() {
    ComponentProvider::registerComponent<QuestStateSaver>(shared_from_this()); // keeps it
    QuestLog::stateSet.add({this, &QuestStateSaver::saveQuestState});
}

void QuestStateSaver::saveQuestState(const std::string& questName, QuestState questState) const {
    auto quest = DialogueDatabaseController::instance()->masterDatabase()->getQuest(questName);
    auto model = quest ? quest->questModel.lock() : nullptr;
    // A quest without a model or without user data is passed over, and its state is not saved
    // here.
    if (!model || !model->questUserData()) return;
    auto changes = model->questUserData()->createQuestStateModifications(questState);
    auto saves = S::di<IDelayedSaveManager>();
    // A scene with a delayed save manager gets the changes handed to that; elsewhere they go
    // straight to the wallet.
    saves ? saves->requestAddModifications(changes) : PlayerWallet::apply(changes);
}

}
