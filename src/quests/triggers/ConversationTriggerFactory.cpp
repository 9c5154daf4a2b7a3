/*
 * Registers the factory under its own class; shared_from_this needs a shared_ptr that already owns
 * it.
 */
#include "quests/triggers/ConversationTriggerFactory.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ConversationTriggerFactory) { d.implements<IStartService>().creates<IStartService>(); }

void ConversationTriggerFactory::make() {
    ComponentProvider::registerComponent<ConversationTriggerFactory>(shared_from_this());
}

}
