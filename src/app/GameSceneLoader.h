// Starts levels and leads back from them. The board is loaded first, then the scene changes.
#pragma once

#include "engine/base/Lock.h"
#include "engine/scene/Scriptlet.h"
#include "level/session/IGameSceneLoader.h"

namespace game {

class GameSceneLoader : public Scriptlet, public virtual IGameSceneLoader {
public:
    std::string LevelResourcePopup = "GetLifes/fm_GetLifesPopup"; // for a player without lives

    bool LoadLevel(std::shared_ptr<LvlModel> lvl, bool showPopups = true) override;
    void LoadLobby() override;
    std::shared_ptr<LvlModel> NextLevel() const override;

    static inline bool botPlays = false; // it needs no lives

    void onCreate() override;
    static void describe(Describe<GameSceneLoader>&);

private:
    void onBoard();
    void onSceneLoaded(const std::string& name);

    std::shared_ptr<LvlModel> target_;
    Lock screen_; // held until the board is there
};

}
