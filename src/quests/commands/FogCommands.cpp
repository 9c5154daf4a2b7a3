/*
 * Clears named fogs off the island. One command hands the order to the fog manager and ends at
 * once. The other runs a steplet that takes the camera to the fog, disables it to the sound of
 * wind, waits, and sets the earlier zoom again before it ends the command. While that one is being
 * skipped, pass cuts its waits short, but the remaining steps still run.
 */
#include "quests/commands/FogCommands.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "lobby/camera/CameraController.h"
#include "lobby/fog/FogOfWarManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SequencerCommandFogOfWar) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandLiftFog) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandFogOfWar::play(const Value&) {
    auto fogs = S::di<FogOfWarManager>();
    if (fogs && getParameter(0) == "disable" && !getParameter(1).empty())
        fogs->disableFogByName(getParameter(1), getParameterAsFloat(2));
    stop();
}

void SequencerCommandLiftFog::play(const Value&) {
    auto fogs = S::di<FogOfWarManager>();
    auto fog = fogs ? fogs->findUnique(getParameter(0)) : nullptr;
    // A fog that isn't active has nothing to lift, so the camera stays where it is.
    if (fog && fog->node()->isActive())
        startSteplet(lift(fog));
    else
        stop();
}

void SequencerCommandLiftFog::forceComplete() {
    // There is no stop() here: the steplet goes on once the camera is no longer focusing, and ends
    // the command itself.
    if (auto camera = S::di<CameraController>(); camera && camera->isFocusing()) camera->completeMove();
}

Steplet SequencerCommandLiftFog::pass(double seconds) {
    for (double end = Time::now() + seconds; Time::now() < end && !isForceCompleting_;) co_yield nullptr;
}

Steplet SequencerCommandLiftFog::lift(Ref<QuestDependantFogOfWar> fog) {
    constexpr double coming = 1.4, drifting = 2.5, quiet = 1; // seconds
    constexpr float zoom = 50;                                // percent
    auto& sounds = AudioManager::instance()->soundController();
    auto camera = S::di<CameraController>();
    CameraFocus focus{.offset = Vec2(), .time = coming, .choseFastest = false};
    Vec2 place = fog->node()->position().xy();
    // Read before the camera moves, as the zoom to go back to would be lost afterwards.
    float before = camera ? camera->targetOrCurrentZoomPercent() : 0;
    while (camera && !camera->tryFocusAndZoomSmooth(place, {zoom, true}, focus)) co_yield nullptr;
    while (camera && camera->isFocusing()) co_yield nullptr;
    sounds.play("wind");
    fog->disableFog(drifting);
    co_yield pass(drifting);
    sounds.play("revealed");
    co_yield pass(quiet);
    if (camera) camera->trySetZoomSmooth({before, true}, 1);
    stop();
}

}
