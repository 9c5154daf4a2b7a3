// The music of a level: hands the session to the rules that change it.
#pragma once

#include "presentation/sound/AbstractMusicChangeRule.h"
#include "ui/sound/IPlaylistController.h"

namespace game {

class IngamePlaylistController : public Scriptlet, public IPlaylistController {
public:
    std::vector<Ref<AbstractMusicChangeRule>> actions; // a track without a name is the level's own piece

    // Each level that is played in this scene; without a call it is the one that is there at the start.
    void follow(const Ref<BaseInGameCycleController>& session, const std::string& ownPiece = "");

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<IngamePlaylistController>&);

private:
    void playOwn() override;

    Ref<BaseInGameCycleController> session_;
    std::string ownPiece_;
};

}
