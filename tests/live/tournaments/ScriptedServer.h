// A game server in which a test decides what becomes of each call. It reads calls and writes answers as docs/server.md
// says, as plain text, with nothing of the game's own. It has one tournament, in which the player is or isn't.
#pragma once

#include "net/TournamentsServerApi.h"

namespace game {

class ScriptedServer : public TournamentsServerApi {
public:
    ScriptedServer() : TournamentsServerApi("", nullptr) {}

    // What becomes of a call.
    enum class Fate {
        Answered,
        Lost,       // on its way here
        AnswerLost, // it was done
        Late,       // it was done, and release() answers
    };

    // What the server knows.
    std::string id = "1.2027-02-01", kind = "1", end = "2027-02-03T18:00:00.000Z",
                next = "2027-02-04T15:00:00.000Z"; // when the next one begins
    int stage = 0, score = 0, othersScore = 300;   // of the only other person in the group
    bool isCounted = false, isClosed = false;      // it takes nobody any more
    bool losesJoins = false;                       // the calls of who wants to get in
    std::string league = "Wood", leagueBefore, lastCounted;
    std::string prefs = "{}"; // what the player's devices keep here

    Fate fate = Fate::Answered;           // of all calls about the tournament
    std::function<std::string()> instead; // writes other answers to them
    std::vector<int> sent;                // the points of each call that brought some
    int onTheWay = 0, mostOnTheWay = 0;   // of these calls at once

    void answer();  // all calls that have come; once a frame
    void release(); // the late answers

    void sendAuthorizedRequest(const std::string& route, RequestType requestType,
                               ServerApiCallbacks callbacks, const std::string& data, double) override;
    std::string tournament() const; // as it is told

private:
    struct Call {
        std::string route;
        RequestType type;
        ServerApiCallbacks callbacks;
        std::string data;
    };
    std::string process(const Call& call);
    void reply(const Call& call, const std::string& text);

    std::deque<Call> calls_;
    std::vector<std::pair<Call, std::string>> late_;
};

}
