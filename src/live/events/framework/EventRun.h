// What is stored of an event's runs, whoever has stored it: this device, another one, or an older game.
//
// It stands in one text, the pref "…Progress": what the event's kind writes there, and as its member "run" what all kinds have in
// common. The run's values are read from there alone. Prefs of the same names are written, too, for games that don't know runs.
// What belongs to no run has but the pref, and so has all once the run is over.
#pragma once

#include "live/events/framework/SharedRuns.h"

namespace game {

class BaseSinglePlayerEvent;

class EventRun {
public:
    // Behind the event's name.
    static constexpr const char *progressKey = "Progress", *levelsProgressKey = "LevelsProgress",
                                *durationKey = "Duration", *lastRunEndKey = "LastRunEnd";
    // Of an older game, for all events: until when they go on.
    static constexpr const char* endDatesPref = "SinglePlayerEventsSavedEndDates";

    explicit EventRun(const BaseSinglePlayerEvent& event) : event_(event) {}

    const SharedRuns& runs() const; // as they are stored now; one that begins isn't yet
    const SharedRun& state() const { return runs().present(); }
    std::string pref() const;
    void shorten() const; // what an older game has stored, which can be megabytes

    std::string value(const std::string& pref) const;
    bool owns(const std::string& pref) const;
    void setValue(const std::string& pref, const std::string& value); // its own is saved with the next change

    // The values of a new run are prefs until they are taken.
    void begin(std::optional<DateTime> window); // when that of the calendar begins
    void takeValues(const std::vector<std::string>& prefs, const SharedRun::Amounts& amounts);
    void forget() { text_.reset(); } // it is read anew

private:
    SharedRun ofOlderGame(const JSONNode& progress) const;

    const BaseSinglePlayerEvent& event_;
    mutable SharedRuns runs_;                 // as text_ says
    mutable std::optional<std::string> text_; // the stored one that was read last
};

}
