/*
 * Shows the arrow at the start up to and including level 2, unless pressed is set, and hides it
 * when the list opens. During a conversation it stays.
 */
#include "quests/questlog/QuestHintActivator.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "dialogue/running/DialogueManager.h"

namespace game {

DESCRIBE(QuestHintActivator) {
    d.base<Scriptlet>();
    d.field("arrow", &QuestHintActivator::arrow);
    d.field("pressed", &QuestHintActivator::pressed);
    d.call("onQuestLogOpen", &QuestHintActivator::onQuestLogOpen);
}

void QuestHintActivator::onStart() { arrow->setActive(!pressed && Player::level() <= lastLevel); }

void QuestHintActivator::onQuestLogOpen() {
    if (!DialogueManager::isConversationActive()) arrow->setActive(false);
}

}
