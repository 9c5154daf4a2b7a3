/*
 * Switches a node on before its tween plays.
 */
#include "dialogue/ui/base/DialogueUIControls.h"

#include "dialogue/ui/base/DialogueUITweener.h"

namespace game {

void DialogueUIControls::setControlActive(const Ref<SceneNode>& control, bool value) {
    if (!control || (!value && !control->isActive())) return;
    auto tweener = control->get<DialogueUITweener>();
    if (value) {
        control->setActive(true);
        if (tweener) tweener->playForward();
    } else if (tweener) {
        // The node stays on until the tween has played back. Showing it meanwhile replaces this
        // callback, so it isn't switched off after all.
        tweener->playBackward({control.get(), [control] { control->setActive(false); }});
    } else {
        control->setActive(false);
    }
}

}
