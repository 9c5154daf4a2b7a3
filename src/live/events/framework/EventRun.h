// What is stored of an event's latest run, whoever has stored it: this device, another one, or an older game.
//
// It stands in one text, the pref "…Progress": what the event's kind writes there, and as its member "run" what all kinds have in
// common. The run's values are read from there alone. Prefs of the same names are written, too, for games that don't know runs.
// What belongs to no run has but the pref, and so has all once the run is over.
#pragma once

#include "live/events/framework/SharedRun.h"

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

    const SharedRun& state() const; // as it is stored now; one that begins isn't yet
    std::string pref() const;

    std::string value(const std::string& pref) const;
    bool owns(const std::string& pref) const;
    void setValue(const std::string& pref, const std::string& value); // its own is saved with the next change

    // The values of a new run are prefs until they are taken.
    void begin(DateTime from, bool isOfCalendar);
    void takeValues(const std::vector<std::string>& prefs, const SharedRun::Amounts& amounts);
    void forget() { text_.reset(); } // it is read anew

private:
    SharedRun ofOlderGame(const JSONNode& progress) const;

    const BaseSinglePlayerEvent& event_;
    mutable SharedRun state_;                 // as text_ says
    mutable std::optional<std::string> text_; // the stored one that was read last
};

}
