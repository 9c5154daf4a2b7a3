/*
 * Turns what happens in a level's session into changes of music. init ties a rule to a controller;
 * the state and result rules then wait for its events, while the start rule keeps asking for the
 * state until the level is under way. Each ends in the base's tryCommence, which checks the
 * conditions and picks the kind of change.
 */
#include "presentation/sound/AbstractMusicChangeRule.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

using AdditionalRule = AbstractMusicChangeRule::AdditionalRule;
DESCRIBE_ENUM(AudioStringType, playlistName, trackName);
DESCRIBE_ENUM(AdditionalRule, none, defaultLevel, bossLevel, bonusLevel);
DESCRIBE(AbstractMusicChangeRule) {
    d.base<Scriptlet>();
    d.field("audioString", &AbstractMusicChangeRule::audioString);
    d.field("audioStringType", &AbstractMusicChangeRule::audioStringType);
    d.field("additionalRules", &AbstractMusicChangeRule::additionalRules);
}
DESCRIBE(OnGameStateChangeRule) {
    d.base<AbstractMusicChangeRule>();
    d.field("fromAny", &OnGameStateChangeRule::fromAny);
    d.field("fromState", &OnGameStateChangeRule::fromState);
    d.field("toState", &OnGameStateChangeRule::toState);
}
DESCRIBE(OnGameResultChangeRule) {
    d.base<AbstractMusicChangeRule>();
    d.field("fromAny", &OnGameResultChangeRule::fromAny);
    d.field("fromResult", &OnGameResultChangeRule::fromResult);
    d.field("toResult", &OnGameResultChangeRule::toResult);
}
DESCRIBE(OnStartChangeRule) { d.base<AbstractMusicChangeRule>(); }

void AbstractMusicChangeRule::tryCommence() {
    bool isInLevel = bool(S::di<BaseInGameCycleController>());
    // An empty list passes even outside a level, as does one with defaultLevel alone. A single
    // entry of another kind, none included, needs a session.
    for (auto rule : additionalRules)
        if (rule != AdditionalRule::defaultLevel && !isInLevel) return;
    auto& music = AudioManager::instance()->musicController();
    if (audioStringType == AudioStringType::trackName)
        music.playDuckingMix(audioString);
    else
        music.trySwitchPlaylist(audioString);
}

void OnGameStateChangeRule::init(const Ref<BaseInGameCycleController>& controller) {
    controller->currentInGameStateChangeEventHandler.add({this, &OnGameStateChangeRule::onChange});
}
void OnGameStateChangeRule::onChange(InGameState previous, InGameState current) {
    // With fromAny set, fromState plays no part.
    if (current == toState && (fromAny || previous == fromState)) tryCommence();
}

void OnGameResultChangeRule::init(const Ref<BaseInGameCycleController>& controller) {
    controller->currentGameResultChangeEventHandler.add({this, &OnGameResultChangeRule::onChange});
}
void OnGameResultChangeRule::onChange(GameResult previous, GameResult current) {
    if (current == toResult && (fromAny || previous == fromResult)) tryCommence();
}

void OnStartChangeRule::init(const Ref<BaseInGameCycleController>& controller) {
    // Has to be stored before the first try, which gives up without a controller.
    inGame_ = controller;
    tryCommence();
}
void OnStartChangeRule::tryCommence() {
    // playOwn of the playlist controller can call this before init has run.
    if (!inGame_) return;
    auto state = inGame_->currentInGameState();
    // Both states count as too early. The question is put again every 0.1 seconds, so the music
    // follows about that long after the level leaves them, at most.
    if (state == InGameState::notInited || state == InGameState::inited)
        Tween::call(node(), 0.1, {this, &OnStartChangeRule::tryCommence});
    else
        AbstractMusicChangeRule::tryCommence();
}

}
