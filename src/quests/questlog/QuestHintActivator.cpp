#include "quests/questlog/QuestHintActivator.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/running/DialogueManager.h"

namespace game {

DESCRIBE(QuestHintActivator) {
    d.base<Scriptlet>();
    d.field("arrow", &QuestHintActivator::arrow);
    d.field("pressed", &QuestHintActivator::pressed);
    d.call("onQuestLogOpen", &QuestHintActivator::onQuestLogOpen);
}

void QuestHintActivator::onStart() {
    auto manager = D::i<AbstractGEManager>();
    arrow->setActive(!pressed && manager && manager->getLevelManager()->getUserLevel() <= lastLevel);
}

void QuestHintActivator::onQuestLogOpen() {
    if (!DialogueManager::isConversationActive()) arrow->setActive(false);
}

}
