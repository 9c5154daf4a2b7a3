/*
 * Turns the events of a session into music and sounds. onCreate registers the component and
 * subscribes to the controller, which must already be on the same node. The handlers call the
 * static Play, which finds the registered instance and uses its lastPlayed_ to hold back quick
 * repeats.
 */
#include "presentation/LevelSounds.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(LevelSounds) { d.base<Scriptlet>(); }

void LevelSounds::onCreate() {
    SceneComponentProvider::RegisterComponent<LevelSounds>(this);
    AudioManager::Instance()->PlayMusic("music_level");
    auto session = node()->get<FMInGameCycleController>();
    session->ShuffleStarted.add(
        {this, [this](const Ref<CellPosition>&, const Ref<CellPosition>&, bool goesBack) {
             // A new swap starts the scale again, a swap back leaves it where it is.
             if (!goesBack) note_ = 0;
             Play(goesBack ? "swap_back" : "swap");
         }});
    session->OnBeforeDestroyBlockChains.add({this, [this] {
                                                 // Chains destroyed at the same time count as one, or
                                                 // the scale would skip notes.
                                                 if (Time::now() == lastMatch_) return;
                                                 lastMatch_ = Time::now();
                                                 // The third burst after a swap plays burst_3; from
                                                 // NOTES on the last one repeats.
                                                 note_ = std::min(note_ + 1, NOTES);
                                                 Play("burst_" + std::to_string(note_));
                                             }});
    session->GridShuffled.add({this, [] { Play("mix"); }});
    session->CurrentGameResultChangeEventHandler.add({this, [](GameResult, GameResult result) {
                                                          if (result == GameResult::win) Play("win");
                                                          if (result == GameResult::preLoss) Play("lose");
                                                      }});
}

void LevelSounds::Play(const std::string& name) {
    auto live = S::DI<LevelSounds>();
    if (!live) return;
    constexpr double pause = 0.08; // seconds until the same is heard again
    // A name not heard yet starts at minus the pause, so it sounds even at time 0: 0 + 0.08 is not
    // below 0.08.
    auto& last = live->lastPlayed_.try_emplace(name, -pause).first->second;
    if (Time::now() - last < pause) return;
    last = Time::now();
    AudioManager::Instance()->SoundController().Play(name);
}

}
