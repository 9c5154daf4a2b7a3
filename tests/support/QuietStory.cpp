#include "tests/support/QuietStory.h"

#include "story/dialogue/running/DialogueManager.h"

namespace game {

void breakOffTalk() { DialogueManager::instance()->abortConversation(); }

}
