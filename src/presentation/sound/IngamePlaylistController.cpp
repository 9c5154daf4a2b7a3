/*
 * Gives the rules in actions a session to listen to and the level's own piece to play. If follow
 * comes before onStart, onStart leaves that session alone.
 */
#include "presentation/sound/IngamePlaylistController.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(IngamePlaylistController) {
    d.base<Scriptlet>().implements<IPlaylistController>();
    d.field("actions", &IngamePlaylistController::actions);
}

void IngamePlaylistController::onCreate() {
    SceneComponentProvider::registerComponent<IPlaylistController>(this);
}

void IngamePlaylistController::onStart() {
    if (session_ || actions.empty()) return;
    if (auto session = S::di<BaseInGameCycleController>()) follow(session);
}

void IngamePlaylistController::follow(const Ref<BaseInGameCycleController>& session,
                                      const std::string& ownPiece) {
    session_ = session;
    for (auto& action : actions) {
        // ownPiece_ still holds the former piece, empty at first: "" becomes "a", and the next
        // level turns "a" into "b". This has to precede init, which may start the music at once.
        if (action->audioStringType == AudioStringType::trackName && action->audioString == ownPiece_)
            action->audioString = ownPiece;
        action->init(session);
    }
    ownPiece_ = ownPiece;
}

void IngamePlaylistController::playOwn() {
    for (auto& action : actions)
        if (auto start = action.as<OnStartChangeRule>()) start->tryCommence();
}

}
