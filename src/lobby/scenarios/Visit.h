// What a visit to the island is, and what opens by itself in it. The lobby's queue asks here; whoever wants to know how the last
// level ended, or that the player is back, may do so, too: Visit::instance().
//
//     the visit began                                      by itself come
//     with a start or a return                             one window, from a higher level on two
//     with a won level                                     one window, if the visit before had none, or it waits since another day
//     with a lost level, or one that was left              comfort, and after some quiet seconds an offer
//     with the star that pays for the day's last task      no window, so that the day can end undisturbed; the next time it may wait
//     any of them, once the story has told something       no further one
//
// What the player has earned always comes, and counts: after two windows of it only the day's parcel does, and nothing after three
// of any kind; then a rank waits, too.
// One more comes if something has been waiting for the player since an earlier day, but not after a won level.
// The day's parcel is gone tomorrow: it comes after any level, unless the story has told something or its day can end.
#pragma once

#include "core/ports/IStartService.h"
#include "core/registry/Service.h"
#include "engine/base/Event.h"
#include "engine/base/Steplet.h"
#include "engine/base/Type.h"
#include "lobby/scenarios/IScenarioItem.h"

namespace game {

class Visit : public std::enable_shared_from_this<Visit>, public IStartService {
public:
    // The player has come back after half an hour or more, and the game was still there. A level that was left counts as lost.
    enum class Beginning { Start, Return, Won, Lost };

    // Who has got to the first of these levels sees one window in a visit, from the second one on it is two.
    static constexpr int firstLevelWithWindows = 4, firstLevelWithTwo = 20;
    static constexpr int mostInARow = 3;       // windows, of any kind
    static constexpr float pauseAfterLoss = 8; // seconds, before an offer
    static constexpr const char *waitingPref = "visit.waitingSince", *toldPref = "visit.toldToday";

    // Never null: the first call makes one where the game's services haven't.
    static Service<Visit> instance();

    Event<> began; // the island has just opened for it. Services that start later find the first one begun
    Event<>
        returned; // told at once, wherever the game is: a level, a window or a talk go on, and the visit begins after them
    Beginning beginning() const;
    bool needsComfort() const { return beginning() == Beginning::Lost; }

    bool hasWindows() const; // whether any come by themselves to this player at all
    bool hasRoom() const { return allowed_ || windows_ + earned_ < mostInARow; } // for one more
    // How many seconds of rest a window of that turn needs before it opens. None: not in this visit.
    std::optional<float> restBefore(LobbyTurn turn);
    void countWindow(LobbyTurn turn = LobbyTurn::Offer);
    // At the end of each look at what is due: whether anything of it has to wait for another visit.
    void noteWaiting(bool isAnyWaiting);
    static bool isEarned(LobbyTurn turn) { return turn == LobbyTurn::Earned || turn == LobbyTurn::Rank; }
    static bool isForPlayer(LobbyTurn turn) { return turn < LobbyTurn::Offer; } // and mustn't be missed
    // What a window is about to tell, such as "rank 7". Who closes it without using it isn't told the same again on that day.
    static bool isNews(const std::string& what);
    static void noteTold(const std::string& what);
    void keepQuiet(bool isQuiet = true) { isQuiet_ = isQuiet; } // the story has told something

    void comeBack(); // the player was away
    void onNewDay(); // of the parcels: whoever has left the game alone for so long comes back, too

    // For tools and tests: another one on the same island, and so many further windows in this one, whatever else holds.
    void begin();
    void allow(int windows) { allowed_ = windows_ + windows; }

    void make() override;
    void onNewProgress() override { hasReturned_ = false; }
    static void describe(Describe<Visit>&);

private:
    static Steplet followTouches(std::weak_ptr<Visit> visit);
    void onSceneLoadStart();
    void onSceneLoaded();
    void reset();
    bool isStill(LobbyTurn turn);
    bool hasDaysEndCome();

    int windows_ = 0, earned_ = 0; // that came by themselves
    bool hadWindow_ = false;       // the visit before
    std::optional<int> allowed_;
    bool isQuiet_ = false, hasOldCome_ = false;
    std::optional<bool> hasDaysEndCome_; // with this visit
    bool isDayEnding_ = false;           // at the last look, maybe in another one
    bool isNew_ = true, hasReturned_ = false;
    double lastTouch_ = 0; // in real time
};

}
