// Watches tournaments that are played through: prints a line for each state, "Orange Hunt: MAIN, place 14, 196 points", and
// says what went wrong. Each state is to come once and in its order, each reward to be paid once, and the server to have the
// points that the won levels have brought.
#pragma once

#include "core/game.h"
#include "live/tournaments/core/TournamentControllerWithSubTargets.h"

#include <filesystem>

namespace game {

class TournamentWatch {
public:
    using States = BaseTournamentController::States;

    explicit TournamentWatch(std::filesystem::path server) : server_(std::move(server)) {} // its folder

    void look(); // once a frame

    // The one that is to be played now; absent before the first and after the last one.
    Ref<BaseTournamentController> current() const;
    bool isOver() const { return isListening_ && !current(); }
    int wins() const;                             // in the group of the current one
    double lastNews() const { return lastNews_; } // in the game's real time
    const std::string& complaint() const { return complaint_; }

private:
    // What has become of one of them.
    struct Course {
        Ref<BaseTournamentController> tournament;
        std::string name, id = {};
        std::vector<States> seen = {};
        int wins = 0, points = 0, lostTries = 0;
        int reward = 0;                       // the gold that is due next
        std::map<std::string, int> paid = {}; // how often, by the claims
        bool isOver() const { return !seen.empty() && seen.back() == States::Completed; }
    };

    void listen();
    void onState(Course& course, States state);
    void onWon();
    void onTry(); // that failed
    void checkScore(const Course& course);
    void checkRewards(const Course& course);
    void complain(const Course& course, const std::string& text);
    int scoreOnServer(const std::string& id) const;

    const std::filesystem::path server_;
    std::vector<Course> courses_; // each kind once
    bool isListening_ = false;
    int goldBefore_ = 0; // in the last frame
    double lastNews_ = 0;
    std::string complaint_;
};

}
