// Outlives the change of scenes: it carries what one lobby scene wants the next one to know. There is one for the whole run.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class LobbyToLobbyPasser : public std::enable_shared_from_this<LobbyToLobbyPasser>, public IStartService {
public:
    static constexpr const char* lastActiveSingleEventName = "lastSingleEvent"; // of the device

    static std::shared_ptr<LobbyToLobbyPasser> instance(); // null before the game's services have started
    void make() override;
    void onNewProgress() override { focusTarget.clear(); }

    std::string focusTarget;     // the thing of the island that the next lobby shows
    bool fromQuestScene = false; // the scene before this one was a lobby, too

    // The event of a single player that was open last, also in the run before.
    static std::string activeSingleEventName();
    static void setActiveSingleEventName(const std::string& name);

    static void describe(Describe<LobbyToLobbyPasser>&);

private:
    void onSceneLoadStart();
};

}
