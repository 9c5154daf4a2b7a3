// A visit of a player who has several devices, on one of them: so many levels are won, each of which counts for every event that
// runs, and gifts are taken. Meanwhile the network may come or go. In the end the player closes the game, or it is killed.
#pragma once

#include "core/json/JSONNode.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "tools/runs/WorkshopRun.h"
#include "tools/runs/chance/SensiblePlayer.h"

#include <filesystem>

namespace game {

class DeviceVisit : public WorkshopRun {
public:
    struct Network {
        static constexpr double never = 1e9;
        std::string latency = "0.05-0.4"; // see LatencyAct
        double begins = 0, ends = never;  // seconds of the visit
    };
    struct Plan {
        std::filesystem::path notes = {}; // what the player remembers, whatever a device knows
        int number = 0;                   // of the visit
        bool repeats = false;             // wins the levels that stand in the notes of this visit
        bool isAlone = false;             // the player has no other device
        bool playsAll = false;            // also what may differ between devices: see Possessions
        Network network = {};
        int levels = 0;
        bool takesParcel = false, takesGifts = false, buysTicket = false;
        double away = 0;                   // so long the phone is put away after all that
        std::optional<double> killed = {}; // so many seconds after all of it was saved
        bool meets = false;                // stays until the device and the server know the same
        std::string text() const;
    };
    static constexpr int firstLevels = 60; // that were won before
    // Among the notes: what the player has written down, with the levels of each visit, and that the game was killed.
    static constexpr const char *notesFile = "notes.json", *visitsKey = "visits", *bootsKey = "boots",
                                *killedFile = "killed.txt";

    DeviceVisit(const RunArguments& arguments, const Plan& plan) : WorkshopRun(arguments), plan_(plan) {}

    bool play() override;
    const std::string& find() const { return find_; } // what is wrong with the game; empty: nothing

protected:
    void prepare() override;
    bool act() override;

private:
    double now() const { return frame_ * stepLength(); } // without the time in which the phone was away
    void connect() const;
    void clearWay();
    static bool isQuiet(); // the player has seen all that came by itself
    void plan();
    void takeParcel();
    void winLevels();
    int wonUntilNow(const std::string& run) const;
    void win(BaseSinglePlayerEvent& event, int levels) const;
    void winInRow(BaseSinglePlayerEvent& event, int wanted);
    static void takeGifts();
    bool isOver();
    void checkVoyage();

    const Plan plan_;
    JSONNode notes_;
    std::optional<SensiblePlayer> hand_;
    std::deque<std::function<void()>> deeds_; // still to come
    double lastTouch_ = 0, lastDeed_ = 0;
    bool isSaving_ = false;
    std::optional<double> saved_; // since all was done
    std::string find_;
};

}
