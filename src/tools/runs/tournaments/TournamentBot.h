// Plays one tournament of each kind by touches: reads its introduction, wins levels, looks at the board, waits for the end by
// letting the clock jump, takes the prize and reads about the league.
#pragma once

#include "tools/runs/StoryBot.h"
#include "tools/runs/tournaments/TournamentWatch.h"

namespace game {

class TournamentBot : public StoryBot {
public:
    TournamentBot(uint64_t seed, std::filesystem::path server);

    void look();                                            // once a frame, before play()
    std::string whatIsWrong() const { return complaint(); } // empty: all is well

protected:
    void goOn(const StoryTasks& tasks) override;
    double lastNews() const override { return std::max(StoryBot::lastNews(), tournaments_.lastNews()); }

private:
    static constexpr int levelsInGroup = 2; // that it wins
    static constexpr double quiet = 4,
                            coming = 9; // seconds: before the next touch, and until nothing comes by itself

    bool openIcon(const BaseTournamentController& tournament);
    void waitUntil(DateTime time);

    TournamentWatch tournaments_;
    std::string shownIcon_, seenBoard_; // of that tournament
    bool knowsSky_ = false;
};

}
