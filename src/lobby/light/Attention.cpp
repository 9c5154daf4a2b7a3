/*
 * Asks the popup manager, if there is one, and then the dialogue manager, anew at each call.
 */
#include "lobby/light/Attention.h"

#include "core/registry/ComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

bool Attention::isTaken() {
    auto popups = D::i<IPopupManager>();
    return (popups && popups->activePopup()) || DialogueManager::isConversationActive();
}

}
