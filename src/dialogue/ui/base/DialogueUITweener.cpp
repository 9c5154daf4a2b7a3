/*
 * Registers the settings that tweeners share: whether they ignore the time scale, and their delays
 * each way.
 */
#include "dialogue/ui/base/DialogueUITweener.h"

namespace game {

DESCRIBE(DialogueUITweener) {
    d.base<Scriptlet>();
    d.field("ignoreTimeScale", &DialogueUITweener::ignoreTimeScale);
    d.field("forwardFrameDelay", &DialogueUITweener::forwardFrameDelay);
    d.field("backwardFrameDelay", &DialogueUITweener::backwardFrameDelay);
}

}
