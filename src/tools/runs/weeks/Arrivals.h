// What has to reach a player by itself, whatever he does: each day's parcel, each event with its first window and its summary,
// each tournament from its invitation to the league, each rank. Notes since when something is due, and prints a line for what
// hasn't come a day later, has gone without a word, or comes twice:
//
//   Wed  3 Feb: the parcel of Tue  2 Feb never came
#pragma once

#include "core/json/JSONNode.h"
#include "core/util/DateTime.h"
#include "engine/base/Ref.h"

namespace game {

class BaseSinglePlayerEvent;
class Popup;
class UnaskedWindows;
struct TournamentEvent;

class Arrivals : public std::enable_shared_from_this<Arrivals> {
public:
    // The pages are those of the whole life. Who comes seldom may miss a summary.
    Arrivals(JSONNode pages, bool isSeldom) : pages_(std::move(pages)), isSeldom_(isSeldom) {}

    void look();                                            // once a frame
    void onOpened(const Ref<Popup>& popup);                 // any
    void endVisit(const UnaskedWindows& windows, int days); // what isn't there after so many was missed
    // Of who comes seldom: the day's parcel is there, and no summary has come in place of what is gone the next time.
    void endRareVisit();
    static int misses(const JSONNode& pages);
    static bool isQuietEnough(const JSONNode& pages); // after half of the won levels no window comes
    static std::string sum(const JSONNode& pages);    // "14 parcels, 9 beginnings of events, …"

private:
    void listen();
    void expectParcel();
    void lookAt(const Ref<BaseSinglePlayerEvent>& event);
    void lookAtCalendar();
    void lookAtTournaments();
    void askForTournaments();
    void onTournaments(const JSONNode& answer);
    void onSettings(const JSONNode& tournament);
    void onInvited(const std::string& tournament);
    void noteResults(const std::string& window);
    void onCompleted(const TournamentEvent& tournament);
    void lookAtRanks();

    JSONNode page(const std::string& name) const;
    void expect(const std::string& what); // from now on, unless it was
    void forget(const std::string& what) { page(due).remove(what); }
    void came(const std::string& kind, const std::string& what);
    void miss(const std::string& text) const;
    static std::string bonusDay();

    static constexpr const char *due = "due", *seen = "seen", *counts = "counts", *runs = "runs",
                                *groups = "groups", *results = "results", *afterWon = "afterWon";

    const JSONNode pages_;
    const bool isSeldom_;
    bool isListening_ = false, hasAsked_ = false, hasReadSummary_ = false;
    std::set<std::string> windows_; // of this visit
};

}
