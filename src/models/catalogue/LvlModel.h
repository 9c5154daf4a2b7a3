// A level of the catalogue: its place on the player's way, and what starting and winning it changes. Its board is
// loaded apart, by the Match3LevelManager.
#pragma once

#include "data/entities/UDModification.h"
#include "models/catalogue/EpisodeModel.h"

namespace game {

class InGameModel;
class LvlUserData;

class LvlModel : public GEModel {
public:
    static constexpr const char *defaultTitle = "noTitle", *defaultBgAssetName = "ingame_bg";

    using GEModel::GEModel;

    std::string title() const; // a number comes without leading zeros
    void setTitle(std::string title) { change(title_, std::move(title)); }
    int stars() const { return stars_; }
    void setStars(int stars) { change(stars_, stars); }
    int cooldown() const { return cooldown_; }
    void setCooldown(int cooldown) { change(cooldown_, cooldown); }
    UDModifications startModifications, winModifications; // applied when it is started and when it is won
    int replayTimes = 0;                                  // in this run

    int episodeId() const { return episode_.id(); }
    void setEpisodeId(int id) { episode_.setId(*this, id); }
    std::shared_ptr<EpisodeModel> episode() const { return episode_.get(); }
    void setEpisode(const std::shared_ptr<EpisodeModel>& episode) { episode_.set(*this, episode); }

    int prevLvlId() const { return prevLvl_.id(); }
    void setPrevLvlId(int id) { prevLvl_.setId(*this, id); }
    std::shared_ptr<LvlModel> prevLvl() const { return prevLvl_.get(); }
    void setPrevLvl(const std::shared_ptr<LvlModel>& level) { prevLvl_.set(*this, level); }

    // The board, with the level's id and name. Null until it was loaded.
    const std::shared_ptr<InGameModel>& inGame() const { return inGame_; }
    void setInGame(std::shared_ptr<InGameModel> inGame);

    std::shared_ptr<LvlUserData> lvlUD() const; // null until the player's data was loaded

    // How many levels come before it. Worked out once: all levels must be linked by then.
    int calcLvlNumber() const;
    bool isFirstLevel() const; // of the main season
    bool isBonusLevel() const; // its goal is to collect coins
    // The very first level begins and ends without these.
    bool preInGamePopup() const { return !isFirstLevel(); }
    bool winPopup() const { return !isFirstLevel(); }
    bool winPopupNextLvlBtn() const { return !isFirstLevel(); }
    std::string backgroundAssetName() const;

    // With the same links, and a board of its own.
    std::shared_ptr<LvlModel> clone() const;

    static void describe(Describe<LvlModel>&);

private:
    std::string title_ = defaultTitle;
    int stars_ = 0, cooldown_ = 0;
    ModelLink<EpisodeModel> episode_;
    ModelLink<LvlModel> prevLvl_;
    std::shared_ptr<InGameModel> inGame_;
    mutable int lvlNumber_ = -1; // not known yet
};

}
