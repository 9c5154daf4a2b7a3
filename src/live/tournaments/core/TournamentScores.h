// The points that the player has won for a tournament, until the server has them. Each counts once, whatever happens to the
// connection, the program or the device: what a request carries is written down before it is sent. When no answer comes,
// not even to the next start, the server is asked for the score before anything is sent again.
#pragma once

#include "net/TournamentsServerApi.h"

namespace game {

class TournamentScores : public std::enable_shared_from_this<TournamentScores> {
public:
    // Without an id nothing is kept.
    void begin(const std::string& id, const std::string& prefix);

    int waiting() const;
    void setWaiting(int scores);
    void setKnown(int score) { known_ = score; } // the player's, as the server has just said
    void send();                                 // one request at a time

    Event<int> changed;
    Event<JSONNode> answered; // the tournament, as it is now. Whoever hears it calls setKnown()
    Event<ServerApiError> failed;

private:
    struct Sent {
        int had = 0, amount = 0;
    };
    std::optional<Sent> sentBefore() const;
    void onAnswered(const JSONNode& data);

    std::string id_, prefix_;
    int known_ = 0;
    bool isSending_ = false;
};

}
