// Values of the player that the game server keeps as one object, apart from the progress. Game code reads them like
// game parameters:
//
//   if (!D::i<ServerSidePrefs>()->data().getBool("goldenTicket")) …
//
// They are there once the player has logged in, and anew each time that the game is taken up again. What is set meanwhile is
// read back at once, survives a restart, and is added to the server's values, which other devices change, too. When somebody
// else logs in, what the server hasn't learnt yet waits for its player.
#pragma once

#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IAuthorizedServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "data/Events.h"
#include "data/parameters/GameParametersCollection.h"

namespace game {

class ServerSidePrefs : public std::enable_shared_from_this<ServerSidePrefs> {
public:
    // Of what the server doesn't know yet, whose that is, and that of others by player.
    static constexpr const char *serverSidePrefsKey = "ServerSidePrefsKey",
                                *playerKey = "ServerSidePrefsPlayer",
                                *leftBehindKey = "ServerSidePrefsLeftBehind";
    static constexpr double retryInterval = 5; // seconds

    void init(const IServerApiManager& serverApis); // without a server the values stay here

    GameParametersCollection data() const { return GameParametersCollection(data_); }
    void setValueToString(const std::string& key, const std::string& value);
    bool isInited() const { return isInited_; } // the server's values are there

private:
    void onLogIn();
    void askAnew();
    void onProgress(const ProgressReceived& news);
    void setPlayer();
    void fetch();
    void upload();
    using Step = void (ServerSidePrefs::*)();
    ServerApiCallbacks answering(Action<JSONNode> done, Step again);
    void savePending() const;

    std::shared_ptr<IAuthorizationServerApi> session_;
    std::shared_ptr<IAuthorizedServerApi> server_;
    JSONNode data_, pending_; // objects; pending is what the server still has to learn
    std::string player_;      // as the server calls him
    bool isInited_ = false;
    bool isKnown_ = false;  // what the server has, since the player came or came back
    bool isAsking_ = false; // a request is under way, or waits for the next try
    int round_ = 0;         // counts how often the server was asked anew
};

}
