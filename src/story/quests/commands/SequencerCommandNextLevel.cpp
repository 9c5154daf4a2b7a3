/*
 * Hands the wait for the end of the conversation to the shared StepletRunner and stops at once, so
 * the command is over before that wait is.
 */
#include "story/quests/commands/SequencerCommandNextLevel.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "lobby/ports/IPlayButton.h"
#include "story/quests/StoryTasks.h"
#include "story/quests/questlog/OpenQuestLogOnLoad.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SequencerCommandNextLevel) { d.base<SequencerCommand>(); }

namespace {

// Ends with the scene.
Steplet offerLevel() {
    auto talks = D::i<IDialogueController>();
    while (talks && talks->isConversationActive()) co_yield nullptr;
    // Looked up only after the wait, since what can be paid may have changed during the talk. A
    // payable task wins over the level; without StoryTasks the play button is clicked all the
    // same.
    auto tasks = S::di<StoryTasks>();
    auto popups = D::i<IPopupManager>();
    if (tasks && tasks->canPay() && popups)
        popups->openPopup(OpenQuestLogOnLoad::popup);
    else if (auto button = S::di<IPlayButton>(); button && (!tasks || tasks->isOpen()))
        button->hardClick();
}

}

void SequencerCommandNextLevel::play(const Value&) {
    StepletRunner::instance()->runSteplet(offerLevel());
    stop();
}

}
