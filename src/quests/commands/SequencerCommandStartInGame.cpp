/*
 * Ends the conversation and leads the player into the next level, or to its goals first. The
 * command itself stops at once, and the rest runs in a steplet on the immortal runner, which
 * doesn't depend on the command that started it.
 */
#include "quests/commands/SequencerCommandStartInGame.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Prefs.h"
#include "level/session/IGameSceneLoader.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "quests/StoryTasks.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SequencerCommandStartInGame) { d.base<SequencerCommand>(); }

namespace {

// It outlives the conversation. Who can pay for the task, or has just done so, goes on with the story.
Steplet waitAndStart(bool isSilent) {
    // The tasks are looked at one frame after the conversation was stopped.
    DialogueManager::stopConversation();
    co_yield nullptr;
    auto tasks = S::di<StoryTasks>();
    if (tasks && (tasks->canPay() || tasks->isPaid())) co_return;
    auto scenes = D::i<IGameSceneLoader>();
    auto level = scenes ? scenes->nextLevel() : nullptr;
    if (!level) co_return;
    // Noted before the level or its goals open, in both cases.
    Prefs::setText(SequencerCommandStartInGame::lastLevelPref, level->name());
    auto popups = D::i<IPopupManager>();
    if (isSilent)
        scenes->loadLevel(level);
    else if (popups)
        popups->openPopup(LevelTargetsPopup::blueprintName, {.opened = LevelTargetsPopup::level(level)});
}

}

void SequencerCommandStartInGame::play(const Value&) {
    stop();
    // The argument is read here and passed as a value, so the steplet needs nothing of the command
    // later. Without an argument it is silent.
    StepletRunner::immortalInstance()->runSteplet(waitAndStart(getParameterAsBool(0, true)));
}

}
