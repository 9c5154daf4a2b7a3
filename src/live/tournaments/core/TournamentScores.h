// The points that the player has won for a tournament. Each counts once, whatever happens to the connection, the program or
// the device: all devices add to one sum, which is saved with the won level. The server is asked for the player's score first,
// and then sent what it lacks of that sum. So nothing has to be remembered of a request whose answer got lost.
#pragma once

#include "net/TournamentsServerApi.h"

namespace game {

class TournamentScores : public std::enable_shared_from_this<TournamentScores> {
public:
    static constexpr double retryInterval = 30; // seconds, after a failure

    // `key` names the sum among the player's prefs.
    TournamentScores(std::string id, std::string key) : id_(std::move(id)), key_(std::move(key)) {}

    int won() const;
    int waiting() const { return std::max(0, won() - known_); } // for the server
    void add(int scores);
    void setKnown(int score); // the player's, as the server has just said
    void send();              // one request at a time

    Event<int> changed;       // what waits
    Event<JSONNode> answered; // the tournament, as it is now. Whoever hears it calls setKnown()
    Event<ServerApiError> failed;

private:
    using Handler = void (TournamentScores::*)(const JSONNode&);

    ServerApiCallbacks answering(Handler handler);
    bool hear(const JSONNode& data); // false: it doesn't tell the score
    void onAsked(const JSONNode& data);
    void onTaken(const JSONNode& data);
    void fail(const ServerApiError& error);

    const std::string id_, key_;
    int known_ = 0, sentOf_ = 0; // the sum when it was sent
    bool isKnown_ = false, isSending_ = false;
};

}
