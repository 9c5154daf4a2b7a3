/*
 * Turns events of the session into sounds. Matches climb a scale through note_, which falls back
 * to the start after a quiet spell, while landings, coins and gifts each climb on their own. The
 * static methods reach the live component and stay silent without one. Sounds are requested ahead
 * of use, one a frame, from the list made in onCreate().
 */
#include "presentation/looks/LevelSounds.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/device/AudioSource.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(LevelSounds) { d.base<Scriptlet>(); }

void LevelSounds::onCreate() {
    SceneComponentProvider::registerComponent<LevelSounds>(this);
    // onFrame() takes from the back of the list, so the names added last come first and counting
    // down here makes the low notes come before the high ones.
    for (int i = notes; i > 0; --i)
        for (const char* kind : {"octave_", "third_", "goal_", "burst_"})
            unread_.push_back(kind + std::to_string(i));
    for (const char* name : {"explosion_big", "crate", "dynamite", "explosion", "ray", "charge", "rocket_hit",
                             "rocket", "land", "swap_back", "swap", "touch"})
        unread_.push_back(name);
    session_ = node()->get<FMInGameCycleController>();
    session_->shuffleStarted.add({this, [](const Ref<CellPosition>&, const Ref<CellPosition>&,
                                           bool goesBack) { play(goesBack ? "swap_back" : "swap"); }});
    session_->onBeforeDestroyBlockChains.add({this, &LevelSounds::onMatch});
    session_->gridShuffled.add({this, [] { play("mix"); }});
    session_->currentGameResultChangeEventHandler.add({this, [](GameResult before, GameResult result) {
                                                           if (result == GameResult::win) play("win");
                                                           // Only a loss that follows preLoss is heard.
                                                           if (before == GameResult::preLoss &&
                                                               result == GameResult::loss)
                                                               play("lose");
                                                       }});
}

void LevelSounds::onFrame() {
    if (!unread_.empty()) {
        Ref<AbstractSound> sound;
        AudioManager::instance()->soundController().tryGetSound(unread_.back(), sound);
        unread_.pop_back();
    }
    constexpr double quiet = 0.6; // seconds
    if (session_->isSomethingHappening()) lastBusy_ = Time::now();
    if (Time::now() - lastBusy_ > quiet) note_ = 0;
}

void LevelSounds::onMatch(const CellPositions& positions) {
    // Several matches at the same moment count as one step and one burst. Each may still add its
    // own chord below, on the same note.
    if (Time::now() != lastMatch_) {
        lastMatch_ = lastBusy_ = Time::now();
        note_ = std::min(note_ + 1, notes);
        playAt(positions, "burst_" + std::to_string(note_));
    }
    // Three cells give only the burst, four add a third, five or more an octave.
    if (positions.size() > 3) play((positions.size() > 4 ? "octave_" : "third_") + std::to_string(note_));
}

// From where on the board it happens.
void LevelSounds::playAt(const CellPositions& positions, const std::string& name) {
    Ref<AbstractSound> sound;
    if (!AudioManager::instance()->soundController().tryGetSound(name, sound)) return;
    Rect board = session_->grid()->currentSector().sectorRect();
    constexpr float widest = 0.4f;
    if (auto source = sound->node()->get<AudioSource>(); source && !positions.empty() && board.width > 0)
        source->pan = std::clamp((positions[0]->node()->position().x - board.centre().x) / (board.width / 2),
                                 -1.f, 1.f) *
                      widest;
    sound->play();
}

// None is lost, however many there are.
void LevelSounds::Climb::play(const std::string& kind) {
    constexpr double pause = 0.5; // seconds, then it begins anew
    // The exchange hands out the previous time while storing the present one, so the pause is
    // measured from call to call.
    if (Time::now() - std::exchange(lastTime, Time::now()) > pause) note = 0;
    // After the last note it begins again at 1, unlike the matches, which stay on their highest.
    note = note % last + 1;
    AudioManager::instance()->soundController().play(kind + std::to_string(note));
}

void LevelSounds::playLanding() {
    if (auto live = S::di<LevelSounds>()) live->landings_.play("goal_");
}
void LevelSounds::playCoin() {
    if (auto live = S::di<LevelSounds>()) live->coins_.play("coin_");
}
void LevelSounds::playGift() {
    if (auto live = S::di<LevelSounds>()) live->gifts_.play("gift_");
}

void LevelSounds::play(const std::string& name) {
    auto live = S::di<LevelSounds>();
    if (!live) return;
    constexpr double pause = 0.08; // seconds until the same is heard again
    // A new name starts at -pause, so it is heard even at time 0. Each name has its own pause, and
    // a call that comes too early is dropped without extending it.
    auto& last = live->lastPlayed_.try_emplace(name, -pause).first->second;
    if (Time::now() - last < pause) return;
    last = Time::now();
    AudioManager::instance()->soundController().play(name);
}

}
