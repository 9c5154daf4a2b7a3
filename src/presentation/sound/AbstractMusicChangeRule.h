// Changes the music when something happens to the level: to another playlist, where nothing starts by itself, or to a
// track of the present one, which melts in.
#pragma once

#include "level/session/BaseInGameCycleController.h"

namespace game {

enum class AudioStringType { playlistName, trackName };

class AbstractMusicChangeRule : public Scriptlet {
public:
    enum class AdditionalRule { none, defaultLevel, bossLevel, bonusLevel };

    std::string audioString;
    AudioStringType audioStringType = AudioStringType::playlistName;
    // All must hold; other ones than defaultLevel hold in any level.
    std::vector<AdditionalRule> additionalRules;

    virtual void init(const Ref<BaseInGameCycleController>& controller) = 0;
    virtual void tryCommence();

    static void describe(Describe<AbstractMusicChangeRule>&);
};

// When the level goes over to a state.
class OnGameStateChangeRule : public AbstractMusicChangeRule {
public:
    bool fromAny = false;
    InGameState fromState = InGameState::notInited, toState = InGameState::notInited;

    void init(const Ref<BaseInGameCycleController>& controller) override;
    static void describe(Describe<OnGameStateChangeRule>&);

private:
    void onChange(InGameState previous, InGameState current);
};

// When its result changes.
class OnGameResultChangeRule : public AbstractMusicChangeRule {
public:
    bool fromAny = false;
    GameResult fromResult = GameResult::unknown, toResult = GameResult::unknown;

    void init(const Ref<BaseInGameCycleController>& controller) override;
    static void describe(Describe<OnGameResultChangeRule>&);

private:
    void onChange(GameResult previous, GameResult current);
};

// As soon as it is loaded.
class OnStartChangeRule : public AbstractMusicChangeRule {
public:
    void init(const Ref<BaseInGameCycleController>& controller) override;
    void tryCommence() override;
    static void describe(Describe<OnStartChangeRule>&);

private:
    Ref<BaseInGameCycleController> inGame_;
};

}
