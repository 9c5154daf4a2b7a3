#include "tests/support/QuietStory.h"

#include "dialogue/running/DialogueManager.h"
#include "lobby/scenarios/LobbyToLobbyPasser.h"

namespace game {

void breakOffTalk() {
    DialogueManager::instance()->abortConversation();
    // Nor does the island keep quiet after it, as it does for who has heard it.
    if (auto passer = LobbyToLobbyPasser::instance())
        passer->unaskedPopups = std::min(passer->unaskedPopups, 0);
}

}
