// The one way in which the player's session changes: log-in to a social network, log-out, and what follows on the game
// server. One at a time, and whatever the network does, the screen is free again after 10 seconds.
//
//   D::i<ModulesController>()->login(false);        the player has tapped "Connect"
//
// What other devices did comes in beside the game. When that changes what the player has reached, the lobby opens anew and
// says so.
#pragma once

#include "app/login/BaseBrokenUserDataChecker.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/ports/IStartService.h"
#include "data/Events.h"
#include "engine/base/Awaited.h"
#include "engine/base/Lock.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ModulesController : public Scriptlet, public virtual IStartService {
public:
    static constexpr double patience = 10; // seconds for which the player waits at most

    Event<> stateChangeFailed;             // a log-in has failed
    Event<> socialNetworkChanged;          // another one is asked from now on
    Event<bool> sessionOperationCompleted; // a log-in or log-out is over, and whether it has worked
    Event<> syncOperationCompleted;        // the server's word on the progress has taken effect

    // False: another one is under way. An automatic log-in is one that the player didn't ask for: it neither takes the screen
    // nor complains. Without a tag it is the network that the player had.
    bool login(bool automatic, const std::string& networkTag = {});
    bool logout();
    bool isLocked() const { return isLocked_; } // one of them is under way

    bool isJoinedUnsaid = false; // two progresses are one now, which the lobby tells once it is quiet

    void make() override;
    static void describe(Describe<ModulesController>&);

private:
    enum class Outcome { Opened, Refused, NoAnswer };
    using Answer = Awaited<LoginFailReason>;

    Steplet logIn(bool isAutomatic, std::string networkTag);
    Steplet switchNetwork(std::string tag, Answer answer);
    Steplet askNetwork(bool isAutomatic, Answer answer);
    void onNetworkLogin(bool isSuccess, LoginFailReason reason, const std::string& message);
    Steplet follow(bool isAutomatic);
    Steplet askServer(double end, std::shared_ptr<Outcome> outcome);
    void onLoginFailed(bool isAutomatic, LoginFailReason reason);
    Steplet logOut(bool isSilent);
    Steplet finish(double end, Lock screen);

    void onSessionOpened();
    void onServerSynced(bool isSynced);
    Steplet reloadIfBroken();
    void onProgressReceived(const ProgressReceived& news);
    Steplet reopenLobby();

    std::shared_ptr<CommonAuthorizationServerApi> session_; // null without a game server
    std::shared_ptr<BaseBrokenUserDataChecker> checker_;
    bool isLocked_ = false;
    bool isLate_ = false;   // the game server hasn't answered the log-in yet
    ProgressReceived news_; // that the player hasn't read yet
    Steplet check_, reopening_;
};

}
