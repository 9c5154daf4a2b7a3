// The scene in which a level is played:
//
//   Scenes::find<LevelScene>()->play(level);       its board must be loaded
//
// Whoever calls it before the scene's first frame decides what is played. Else it is a shipped level by its number.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "presentation/hud/LevelHud.h"
#include "presentation/scene/BGSetter.h"
#include "presentation/scene/LevelCamera.h"
#include "presentation/scene/PlaceOpening.h"
#include "presentation/sound/IngamePlaylistController.h"

namespace game {

class LevelScene : public Scriptlet, public virtual ILevelScene {
public:
    int levelNumber = 1; // without a call of play
    Ref<BGSetter> background;
    Ref<LevelCamera> camera;
    Ref<PlaceOpening> opening;
    Ref<SceneNode> mixing; // says that the blocks are mixed
    Ref<LevelHud> hud;
    Ref<IngamePlaylistController> music;
    // Templates that come with the scene, so that none has to be loaded in a fine moment.
    std::vector<Ref<SceneNode>> popups;
    void onPauseClick();

    void play(std::shared_ptr<LvlModel> level) override; // in place of the one before
    const Ref<FMInGameCycleController>& session() const { return session_; }

    void onStart() override;
    static void describe(Describe<LevelScene>&);

private:
    void showBoosts();
    void showAmulet();
    void sayMixing();
    Steplet begin(Ref<SceneNode> bubbles, bool isNew);

    Ref<FMInGameCycleController> session_;
};

}
