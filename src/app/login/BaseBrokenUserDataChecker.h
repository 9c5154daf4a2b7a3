// Tells whether the progress on this device has to give way to the server's: when the log-in says so, or knows the player to
// be further than all that the device has heard.
#pragma once

#include "core/json/JSONNode.h"
#include "data/entities/ILevelManager.h"
#include "net/CommonAuthorizationServerApi.h"

namespace game {

class BaseBrokenUserDataChecker : public std::enable_shared_from_this<BaseBrokenUserDataChecker> {
public:
    virtual ~BaseBrokenUserDataChecker() = default;
    void init(const std::shared_ptr<CommonAuthorizationServerApi>& serverApi); // without one it never is

    bool isReadyToCheck() const; // a log-in was answered, and the levels are there
    bool checkProgressLoadNecessity() const;
    void onReloaded() { hasAnswer_ = false; } // that word of the server is carried out
    int serverRank() const { return serverRank_; }

protected:
    virtual bool isUserDataBroken() const;

private:
    void onServerLoginCompleted(const JSONNode& answer);

    bool hasAnswer_ = false, forceReload_ = false;
    int serverRank_ = 0;
};

}
