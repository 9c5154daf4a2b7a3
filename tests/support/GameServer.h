// The game server as far as the game can tell, on this machine only: log-in and the changes of all devices of one
// player. Its faults are chosen by the test.
//
//   GameServer server;
//   server.fault = GameServer::Fault::CutConnection;   // of everything but the log-in
#pragma once

#include "core/json/JSONNode.h"
#include "tests/support/WebServer.h"

namespace game {

class GameServer {
public:
    enum class Fault {
        None,
        ErrorStatus,
        OldSession,    // refused until the next log-in
        WrongAnswer,   // does as asked, and answers nonsense
        EmptyAnswer,   // without any changes
        WrongChanges,  // that are none
        HalfAnswer,    // as if that were all
        Stranger,      // with the changes of another player
        CutConnection, // does as asked, and doesn't answer
        Silence,
        Slow,
    };

    GameServer();
    std::string url() const { return server_.url(""); }

    std::atomic<Fault> fault = Fault::None;
    std::atomic<bool> isHolding = false; // answers come once it's over, but for that to the log-in
    // Other than 0: the player has progress of this rank here, and the log-in asks which one stays. That of the device is 5.
    std::atomic<int> mergeRank = 0;
    std::atomic<int> userId = 0;       // that the log-in names, with the rank of a new player; 0: none
    std::atomic<unsigned> giftSum = 0; // of the gifts that it has; 0: it knows no sum
    std::atomic<int> requests = 0, logIns = 0;

    void forget();                    // all that it knows, sessions too
    void add(const JSONNode& change); // as if another device had sent it
    // All changes in the order in which they came, each once, in the form in which they are sent.
    JSONArray changes() const;
    std::string lastReceived() const;       // the last list of changes, as the game wrote it
    std::vector<std::string> asked() const; // the lists of devices, likewise
    // Changes that came with the device and the number of another one.
    std::atomic<int> conflicts = 0;

private:
    std::string answer(const engine::WebServer::Request& request);
    std::string process(const std::string& method, const std::string& path, const std::string& data);
    std::string logIn(const JSONNode& data);
    std::string take(const JSONNode& changes);
    std::string give(const JSONNode& latest) const;

    mutable std::mutex mutex_;
    std::vector<std::pair<std::string, std::string>> changes_; // by device and number
    std::string lastReceived_;
    std::vector<std::string> asked_;
    std::string prefs_ = "{}";
    engine::WebServer server_;
};

}
