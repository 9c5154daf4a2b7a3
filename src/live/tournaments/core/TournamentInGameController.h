// What a tournament hears of the levels: how many points each brings. It is made with the tournament, and joins a level that
// runs already. Points are the player's together with the won level, and go to the server as soon as that is saved.
#pragma once

#include "level/Events.h"
#include "level/session/BaseInGameCycleController.h"
#include "presentation/Events.h"

namespace game {

class RuxaBaseTournamentController;

class TournamentInGameController : public std::enable_shared_from_this<TournamentInGameController> {
public:
    explicit TournamentInGameController(const Ref<RuxaBaseTournamentController>& controller)
        : controller_(controller) {}
    virtual ~TournamentInGameController() = default;
    virtual void listen(); // once, when it is made
    void join();           // a level that runs, if the tournament takes its points

    int scores = 0; // of this level

    virtual bool isTargetLevel() const;              // levels of the main way count
    virtual int winBrings() const { return scores; } // if the level were won now

protected:
    virtual void onLevelBegins() {} // the player may move, in a target level
    virtual void onFirstMove() {}
    virtual void onLevelWon() { saveScores(); } // in the same change as the win
    void saveScores();                          // they wait for the server
    void tellLevelCompleted(int score);

    const Ref<RuxaBaseTournamentController>& controller() const { return controller_; }
    static Ref<BaseInGameCycleController> session(); // absent outside of levels

private:
    void onResumed(const SessionResumed&);
    void onStarted(const LevelStarted&);
    void onWon(const LevelWon&);
    void onLost(const LevelLost&);
    bool countsNow() const; // in this state of the tournament
    // In which it is, of those that are told.
    enum class Moment { Before, Begun, Moved };
    Moment level_ = Moment::Before, told_ = Moment::Before;

    Ref<RuxaBaseTournamentController> controller_;
    int boostsSpent_ = 0, preLosePurchases_ = 0;
};

}
