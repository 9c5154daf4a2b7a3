#include "tests/support/QuietStory.h"

#include "dialogue/running/DialogueManager.h"

namespace game {

void breakOffTalk() { DialogueManager::instance()->abortConversation(); }

}
