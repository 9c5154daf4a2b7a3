#include "presentation/looks/LevelSounds.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(LevelSounds) { d.base<Scriptlet>(); }

void LevelSounds::onCreate() {
    SceneComponentProvider::registerComponent<LevelSounds>(this);
    auto session = node()->get<FMInGameCycleController>();
    session->shuffleStarted.add(
        {this, [this](const Ref<CellPosition>&, const Ref<CellPosition>&, bool goesBack) {
             if (!goesBack) note_ = 0;
             play(goesBack ? "swap_back" : "swap");
         }});
    session->onBeforeDestroyBlockChains.add({this, [this] {
                                                 if (Time::now() == lastMatch_) return;
                                                 lastMatch_ = Time::now();
                                                 note_ = std::min(note_ + 1, notes);
                                                 play("burst_" + std::to_string(note_));
                                             }});
    session->gridShuffled.add({this, [] { play("mix"); }});
    session->currentGameResultChangeEventHandler.add({this, [](GameResult before, GameResult result) {
                                                          if (result == GameResult::win) play("win");
                                                          if (before == GameResult::preLoss &&
                                                              result == GameResult::loss)
                                                              play("lose");
                                                      }});
}

void LevelSounds::play(const std::string& name) {
    auto live = S::di<LevelSounds>();
    if (!live) return;
    constexpr double pause = 0.08; // seconds until the same is heard again
    auto& last = live->lastPlayed_.try_emplace(name, -pause).first->second;
    if (Time::now() - last < pause) return;
    last = Time::now();
    AudioManager::instance()->soundController().play(name);
}

}
