/*
 * Picks the conversation controller by the name of the active scene. Scenes without an entry in
 * the table get the one of the base class.
 */
#include "dialogue/running/FMConversationControllerFactory.h"

#include "dialogue/running/MockConversationController.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(FMConversationControllerFactory) { d.base<ConversationControllerFactory>(); }

std::shared_ptr<IConversationController> FMConversationControllerFactory::createConversationController() {
    // Holds makers, not objects, so that each conversation gets a controller of its own.
    static const std::map<std::string, std::function<std::shared_ptr<IConversationController>()>> byScene{
        {"fm_darkMode", [] { return std::make_shared<MockConversationController>(); }},
    };
    auto found = byScene.find(Scenes::activeName());
    return found == byScene.end() ? ConversationControllerFactory::createConversationController()
                                  : found->second();
}

}
