// A start of the game on a phone that a child has got hold of: something comes about, then there are touches by chance, and then a
// sensible player. Some are killed during the touches. Each has to leave stars and gold as the books say.
#pragma once

#include "core/json/JSONNode.h"
#include "tools/runs/WorkshopRun.h"
#include "tools/runs/chance/ChanceHand.h"
#include "tools/runs/chance/SensiblePlayer.h"
#include "tools/runs/chance/TouchNotes.h"
#include "tools/runs/weeks/EventBooks.h"

#include <filesystem>

namespace game {

class ChanceVisit : public WorkshopRun {
public:
    struct Plan {
        uint64_t seed = 1;
        std::filesystem::path folder = {}; // for its notes
        std::string acts = {};             // before the touches
        std::string surprises = {};        // likewise, during them
        int touching = 30;                 // seconds
        std::optional<int> killed = {};    // after so many seconds of them
        std::map<int, double> away = {};   // and when the phone is put away, for so long
    };
    static constexpr const char* touches =
        "touches.txt"; // a TouchScript: there when the visit was over or killed

    ChanceVisit(const RunArguments& arguments, const Plan& plan);

    bool play() override;                             // a killed one ends the process
    const std::string& find() const { return find_; } // what is wrong with the game; empty: nothing

protected:
    void prepare() override;
    bool act() override;
    void look(Engine&) override { notes_.look(frame_); }

private:
    void bring();
    void touch();
    void write() const;
    std::string whatIsWrong();
    static std::string whatIsWrongWithStars();

    double now() const { return frame_ * stepLength(); } // without the time in which the phone was away

    Plan plan_;
    JSONNode diary_;
    ActScript script_;
    ChanceHand child_;
    std::optional<SensiblePlayer> player_;
    std::shared_ptr<EventBooks> books_;
    TouchNotes notes_;
    double free_ = 0;             // when nothing held up what is to come about
    std::optional<double> since_; // when the touches began
    bool hasTakenOver_ = false;
    std::string find_;
};

}
