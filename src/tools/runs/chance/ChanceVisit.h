// A start of the game in the life of a phone that a child has got hold of: what has just come about there, a bout of touches by
// chance, and then a sensible player. Some are killed before that.
#pragma once

#include "core/json/JSONNode.h"
#include "tools/runs/WorkshopRun.h"
#include "tools/runs/chance/ChanceHand.h"
#include "tools/runs/chance/SensiblePlayer.h"
#include "tools/runs/chance/TouchNotes.h"
#include "tools/runs/weeks/EventBooks.h"

namespace game {

class ChanceVisit : public WorkshopRun {
public:
    struct Plan {
        uint64_t seed = 1;
        std::string acts = {};          // that come before the touches
        int touching = 30;              // seconds
        std::optional<int> killed = {}; // after so many seconds of them
    };
    ChanceVisit(const RunArguments& arguments, const Plan& plan, std::string diary);

    bool play() override;                             // a killed one ends the process
    const std::string& find() const { return find_; } // what is wrong with the game; empty: nothing

protected:
    void prepare() override;
    bool act() override;
    void look(Engine&) override;

private:
    void touch();
    void end(bool isKilled);
    std::string whatIsWrong() const;

    const Plan plan_;
    const std::string diaryFile_;
    JSONNode diary_;
    ActScript setting_;
    ChanceHand child_;
    std::optional<SensiblePlayer> player_;
    std::shared_ptr<EventBooks> books_;
    TouchNotes notes_;
    std::optional<double> since_; // when the touches began, in the game's real time
    bool hasTakenOver_ = false;
    std::string find_;
};

}
