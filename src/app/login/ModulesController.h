// Keeps the player's session on the game server. It logs in once the lobby is there, and what other devices did comes in
// beside the game. When that changes what the player has reached, the lobby opens anew and says so.
#pragma once

#include "app/login/BaseBrokenUserDataChecker.h"
#include "core/ports/IStartService.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ModulesController : public Scriptlet, public virtual IStartService {
public:
    Event<> syncOperationCompleted; // after a log-in: the server's word on the progress has taken effect

    void make() override;
    static void describe(Describe<ModulesController>&);

private:
    void onServerSynced(bool isSynced);
    Steplet reloadIfBroken();
    void onProgressReceived();
    Steplet reopenLobby();

    std::shared_ptr<BaseBrokenUserDataChecker> checker_;
    Steplet check_, reopening_;
};

}
