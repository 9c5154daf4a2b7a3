// A level of the catalogue: its place on the player's way, and what starting and winning it changes. Its board is
// loaded apart, by the Match3LevelManager.
#pragma once

#include "data/userdata/UDModification.h"
#include "models/catalogue/EpisodeModel.h"

namespace game {

class InGameModel;
class LvlUserData;

class LvlModel : public GEModel {
public:
    static constexpr const char *DefaultTitle = "noTitle", *DefaultBgAssetName = "ingame_bg";

    using GEModel::GEModel;

    std::string Title() const; // a number comes without leading zeros
    void SetTitle(std::string title);
    int Stars = 0;
    int Cooldown = 0;
    UDModifications StartModifications, WinModifications; // applied when it is started and when it is won
    int ReplayTimes = 0;                                  // in this run

    int EpisodeId() const { return episode_.Id(); }
    void SetEpisodeId(int id) { episode_.SetId(*this, id); }
    std::shared_ptr<EpisodeModel> Episode() const { return episode_.get(); }
    void SetEpisode(const std::shared_ptr<EpisodeModel>& episode) { episode_.set(*this, episode); }

    int PrevLvlId() const { return prevLvl_.Id(); }
    void SetPrevLvlId(int id) { prevLvl_.SetId(*this, id); }
    std::shared_ptr<LvlModel> PrevLvl() const { return prevLvl_.get(); }
    void SetPrevLvl(const std::shared_ptr<LvlModel>& level) { prevLvl_.set(*this, level); }

    // The board, with the level's id and name. Null until it was loaded.
    const std::shared_ptr<InGameModel>& InGame() const { return inGame_; }
    void SetInGame(std::shared_ptr<InGameModel> inGame);

    std::shared_ptr<LvlUserData> lvlUD() const; // null until the player's data was loaded

    // How many levels come before it. Worked out once: all levels must be linked by then.
    int calcLvlNumber() const;
    bool IsFirstLevel() const; // of the main season
    bool IsBonusLevel() const; // its goal is to collect coins
    // The very first level begins and ends without these.
    bool PreInGamePopup() const { return !IsFirstLevel(); }
    bool WinPopup() const { return !IsFirstLevel(); }
    bool WinPopupNextLvlBtn() const { return !IsFirstLevel(); }
    std::string BackgroundAssetName() const;

    static void describe(Describe<LvlModel>&);

private:
    std::string title_ = DefaultTitle;
    ModelLink<EpisodeModel> episode_;
    ModelLink<LvlModel> prevLvl_;
    std::shared_ptr<InGameModel> inGame_;
    mutable int lvlNumber_ = -1; // not known yet
};

}
