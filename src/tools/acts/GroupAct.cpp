/*
 * Moves the player to another focus group and then shows the lobby anew if the player is there. It
 * travels as a JourneyAct, so conversations are stopped and windows closed before the move is
 * asked for.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "tools/acts/JourneyAct.h"
#include "tools/debug/player/FocusGroupMove.h"

namespace game {

namespace {

class GroupAct : public JourneyAct {
public:
    GroupAct() : JourneyAct("group", "moves the player to that focus group; the game server has to agree") {
        takes("group", group_);
    }
    static void describe(Describe<GroupAct>&);

protected:
    // Called from begin() before the journey starts, so without a server or a profile no window
    // has been closed yet.
    void check() override {
        if (!D::i<IServerApiManager>()) throw Error("there is no game server to be asked for a focus group");
        if (!UserProfileController::profile().modelLoaded())
            throw Error("the player's profile isn't there yet");
    }
    Steplet go() override {
        // The scene is looked at only after the move is over, because it may have changed
        // meanwhile. Outside the lobby nothing is reloaded.
        co_yield FocusGroupMove::move(std::to_string(group_));
        if (SceneLoaderManager::activeSceneType() == SceneType::Lobby)
            SceneLoaderManager::instance()->reloadScene();
    }

private:
    int group_ = 0;
};

DESCRIBE(GroupAct) { d.base<JourneyAct>().creates<Act>(); }

}

}
