// What a visitor wants: a letter for each thing, "rrg". Some wait only for so many minutes, "30!rrg"; one that was missed
// leaves without paying.
#pragma once

#include "core/json/JSONNode.h"
#include "core/steplets/NotScriptletTimer.h"

namespace game {

class CollectEventOrder {
public:
    explicit CollectEventOrder(const std::string& parameter);
    explicit CollectEventOrder(const JSONNode& stored);
    CollectEventOrder(const CollectEventOrder&) = delete;
    ~CollectEventOrder();

    std::string data;
    int avatarRandomIndex = 0;                // chooses the visitor
    std::shared_ptr<NotScriptletTimer> timer; // null: he has time

    bool isTimed() const { return bool(timer); }
    bool isMissed() const { return isMissed_; }
    bool startTimer(); // false: there is none, or it runs
    void stopTimer();
    bool followClock(); // true: the clock was set back, and the end is another one
    JSONNode toJson() const;
    // Whose time ends first; then those whose time doesn't run, and at last those that were missed.
    bool isBefore(const CollectEventOrder& other) const;

private:
    void setUpTimer();
    void onTimeOut(ITimer*);

    int timeInMinutes_ = 0;
    bool isTimerActive_ = false, isMissed_ = false;
    DateTime endDateTime_;
};

}
