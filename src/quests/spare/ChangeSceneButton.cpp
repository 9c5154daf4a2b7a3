/*
 * Shows a button that switches between two scenes, depending on a quest. At the start it either
 * removes itself, or picks its picture and stays hidden until the quest is in the state Abandoned,
 * which it learns from the event about quest states.
 */
#include "quests/spare/ChangeSceneButton.h"

#include "app/GameSceneLoader.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "dialogue/Events.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "quests/model/BaseQuestController.h"
#include "quests/model/QuestFocusGroup.h"

namespace game {

DESCRIBE(ChangeSceneButton) {
    d.base<Scriptlet>();
    d.field("cafeSprite", &ChangeSceneButton::cafeSprite);
    d.field("lobbySprite", &ChangeSceneButton::lobbySprite);
    d.field("questName", &ChangeSceneButton::questName);
    d.call("Click", &ChangeSceneButton::click);
}

static constexpr const char *lobbyTag = "lobby", *cafeTag = "cafe";

bool ChangeSceneButton::isInLobby() {
    auto* scene = SceneLoaderManager::activeScene();
    // Without an active scene the answer is no, so a click then leads to the lobby.
    return scene && scene->tag == lobbyTag;
}

void ChangeSceneButton::onStart() {
    auto quest = D::i<BaseQuestController>()->getQuest(questName);
    auto model = quest ? quest->questModel.lock() : nullptr;
    // Without the quest's model the node stays as it is and nothing is subscribed.
    if (!model) return;
    if (!model->hasFocusGroup(QuestFocusGroup::id())) return destroy(node());
    // The pictures show the destination: in the lobby the cafe's is on.
    lobbySprite->setActive(!isInLobby());
    cafeSprite->setActive(isInLobby());
    subscribe<QuestStateChanged>({this, &ChangeSceneButton::onQuestStateChanged});
    node()->setActive(QuestLog::getQuestState(questName) == QuestState::Abandoned);
}

void ChangeSceneButton::onQuestStateChanged(const QuestStateChanged&) {
    // This can switch the button on but not off again.
    if (QuestLog::getQuestState(questName) == QuestState::Abandoned) node()->setActive(true);
}

void ChangeSceneButton::click() {
    if (auto scenes = D::i<GameSceneLoader>()) scenes->loadSceneByTag(isInLobby() ? cafeTag : lobbyTag);
}

}
