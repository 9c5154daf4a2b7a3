/*
 * Pushes the conversation screen far to the left at the start and brings it back after the
 * timeout.
 */
#include "dialogue/spare/DialogueUIHider.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/ui/base/AbstractDialogueUI.h"

namespace game {

DESCRIBE(DialogueUIHider) {
    d.base<Scriptlet>();
    d.field("timeout", &DialogueUIHider::timeout);
}

namespace {

constexpr float farAway = 10000; // units

}

// Both moves are relative, so each hide needs one show: from x 120 to -9880 and back to 120. Two
// hides in a row would need two shows.
void DialogueUIHider::hide() {
    move(-farAway);
    StepletRunner::instance()->delayedCall({this, &DialogueUIHider::show}, timeout, true);
}

void DialogueUIHider::show() { move(farAway); }

void DialogueUIHider::move(float x) {
    auto screen = S::di<IDialogueUI>().as<AbstractDialogueUI>();
    if (screen) screen->node()->setPosition(screen->node()->position() + Vec3(x, 0, 0));
}

}
