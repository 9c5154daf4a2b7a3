#include "tests/support/QuietStory.h"

#include "dialogue/running/DialogueManager.h"
#include "lobby/scenarios/Visit.h"

namespace game {

void breakOffTalk() {
    DialogueManager::instance()->abortConversation();
    // Nor does the island keep quiet after it, as it does for who has heard it.
    Visit::instance()->keepQuiet(false);
}

}
