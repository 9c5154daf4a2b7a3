// Outlives the change of scenes: it carries what the lobby chose for the next level into the level, and the result back.
// There is one for the whole run.
//
//   LobbyToInGamePasser::instance()->startBoostUsage = {"horn"};       then load the level
#pragma once

#include "core/eventbus/GameEventsArgs.h"
#include "core/ports/IStartService.h"
#include "data/entities/UDModification.h"

namespace game {

class InGameSelectorModel;
class LvlModel;

// In which form a level starts, is won, and is lost.
enum class InGameScenarioType { Regular, Test, Editor, Simplified };

class LobbyToInGamePasser : public std::enable_shared_from_this<LobbyToInGamePasser>,
                            public IGameEventObserver,
                            public IStartService {
public:
    static std::shared_ptr<LobbyToInGamePasser> instance(); // null before the game's services have started
    void make() override;                                   // results count from now on
    void onNewProgress() override { lastResult_ = nullptr; }

    std::shared_ptr<LvlModel> targetlvl; // to be started
    std::shared_ptr<InGameSelectorModel> targetSelector;
    int targetFocusGroup = 0;
    // The resources of the boosts that the player chose for the next level.
    std::vector<std::string> startBoostUsage;
    InGameScenarioType startScenarioType{}, winScenarioType{}, loseScenarioType{};
    bool isEditor = false; // a level is tried out: it costs and pays nothing, and its end leads back at once
    bool doNotCompleteLevel = false; // a win doesn't count

    std::shared_ptr<LvlModel> lastRunnedLvl;
    std::string lastRunnedLvlTitle() const; // empty without one
    std::vector<std::string> lastStartBoostUsage;
    UDModifications lastAppliedLevelStartModifications;

    // How the latest level ended: its event's arguments, with the event's name as "eventId". Null: none did since Reset.
    const std::shared_ptr<GameEventsArgs>& lastInGameResultEventArgs() const { return lastResult_; }
    bool wasLost() const; // that one, or left
    void reset();         // forgets the target and the result, for the next level

    void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) override;
    static void describe(Describe<LobbyToInGamePasser>&);

private:
    std::shared_ptr<GameEventsArgs> lastResult_;
};

}
