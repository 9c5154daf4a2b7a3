// What the player of the machine's weeks does beside levels and story, and what has to come of it. Each feature has a class of
// its own, which is found by its description, in whatever folder it lies:
//
//   class FillsOrders : public Habit {
//       bool answer(const Popup& popup) override { … }
//   };
//   DESCRIBE(FillsOrders) { d.base<Habit>().creates<Habit>(); }
//
// It lives for one visit, after which the game may stay in memory: so what it listens to is bound to it, as in
// subscribe<LevelWon>({this, …}). Each call may make one touch, and says whether it did.
#pragma once

#include "core/game.h"
#include "core/json/JSONNode.h"
#include "engine/base/Described.h"
#include "engine/base/Random.h"

namespace game {

class Popup;

class Habit : public Described, public std::enable_shared_from_this<Habit> {
public:
    struct Life {
        JSONNode diary;                                   // the habit's own pages, kept from visit to visit
        bool wasKilled = false;                           // the visit before: what it hadn't saved never was
        int visit = 0, day = 0;                           // of the whole run, from 0
        std::string buys;                                 // for money: "ticket", "little", "much", or nothing
        std::function<int()> levelsLeft;                  // that the player wants to play in this visit
        std::function<int()> news;                        // how often a window or a scene has opened in it
        std::function<void(const std::string&)> complain; // something is wrong with the game
    };
    Life life; // given before the first call

    virtual bool isFavourite() const { return false; } // asked before the others
    // Whether its levels have to be played. Where chance decides them, others are left out.
    virtual bool needsBoards() const { return true; }

    virtual void begin() {} // game events can be heard; the events are on their way
    virtual bool answer(const Popup&) { return false; } // a window is open
    virtual bool act() { return false; }                // all is quiet, on the island or on a map
    virtual bool learn() { return false; }              // a lesson waits for a touch there
    virtual void end() {}                               // of the visit: has all come as it should?
    // Likewise, and when the clock was set back: does anything last longer than it should?
    virtual void checkTimes() {}
    virtual std::string sum() const { return ""; } // a line for the end of the run, from the diary

    static void describe(Describe<Habit>&);
};

}
