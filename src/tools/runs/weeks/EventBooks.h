// The books of all that events give, kept beside the game: each change of the player's data is looked at as it is applied, and
// counts once it is on the disk. So a kill at any moment leaves books that are as true as the player's progress, and the next
// start can compare them. When a run of an event ends, a line tells what came of it:
//
//   Thu 24 Dec collect: 10 of 10, 160 gold, 3 boosts
#pragma once

#include "core/json/JSONNode.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

class EventBooks : public std::enable_shared_from_this<EventBooks> {
public:
    explicit EventBooks(JSONNode pages) : pages_(std::move(pages)) {} // written by whoever made them

    void look();                                                // once a frame
    bool isSettled() const { return waiting_ == 0; }            // all that has changed is on the disk
    const std::string& complaint() const { return complaint_; } // the first one; empty: all is well

    bool tells = true; // prints those lines

    static constexpr const char *levels = "levels", *events = "events",
                                *others = "others"; // gold, by where it is from

private:
    struct Entry { // what was changed together
        int gold = 0, boosts = 0, balance = 0;
        int fromEvents = 0;     // of a won level's gold
        std::string multiplier; // the event that has multiplied it
        bool isLevel = false;
        std::map<std::string, std::string> notes;   // persistent prefs
        std::map<std::string, std::string> results; // of the runs that it ends
    };

    void open();
    void meetEvents();
    void beginAnew(int gold);
    void onApplied(const UDModifications& changes);
    void settle(const Entry& entry);
    void settleRuns(const Entry& entry);
    void settleGift(const Entry& entry);
    void endRun(const std::string& event, const std::string& result);
    void addToRun(const std::string& event, const char* what, int amount);
    void complain(const std::string& text);
    void add(const char* account, int gold) { pages_[account] = pages_[account].asInt() + gold; }
    // Whose notes these are: the event by whose name the key begins, or an empty text.
    std::string eventOf(const std::string& key) const;
    static int shareOfEvents(int gold); // that a level pays now
    std::string multiplier() const;

    const JSONNode pages_;
    Service<SinglePlayerEventManager> manager_;
    std::map<std::string, std::string> results_; // of the runs that go on: "7 of 10"
    std::map<std::string, int> unpaid_;          // marks that were reached
    int waiting_ = 0;
    bool isOpen_ = false, hasMetEvents_ = false;
    std::string complaint_;
};

}
