// Values of the player that the game server keeps as one object, apart from the progress. Game code reads them like
// game parameters:
//
//   if (!D::i<ServerSidePrefs>()->data().getBool("goldenTicket")) …
//
// They are there once the player has logged in. What is set meanwhile is read back at once, survives a restart, and is
// laid over the server's values.
#pragma once

#include "core/ports/IAuthorizedServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "data/parameters/GameParametersCollection.h"

namespace game {

class ServerSidePrefs : public std::enable_shared_from_this<ServerSidePrefs> {
public:
    static constexpr const char* serverSidePrefsKey =
        "ServerSidePrefsKey";                  // of what the server doesn't know yet
    static constexpr double retryInterval = 5; // seconds

    void init(const IServerApiManager& serverApis); // without a server the values stay here

    GameParametersCollection data() const { return GameParametersCollection(data_); }
    void setValueToString(const std::string& key, const std::string& value);
    bool isInited() const { return isInited_; } // the server's values are there

private:
    void fetch();
    void upload();
    void retry(void (ServerSidePrefs::*step)());
    void savePending() const;

    std::shared_ptr<IAuthorizedServerApi> server_;
    JSONNode data_, pending_; // objects; pending is what the server still has to learn
    bool isInited_ = false;
    bool isAsking_ = false; // a request is under way, or waits for the next try
};

}
