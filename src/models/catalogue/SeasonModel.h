// A series of episodes. The main one is the player's way through the game.
#pragma once

#include "models/catalogue/ModelLink.h"

namespace game {

class EpisodeModel;

class SeasonModel : public GEModel {
public:
    using GEModel::GEModel;

    bool isMain() const { return isMain_; }
    void setIsMain(bool isMain) { change(isMain_, isMain); }
    bool isActive() const { return isActive_; }
    void setIsActive(bool isActive) { change(isActive_, isActive); }

    int episodeId() const { return episode_.id(); }
    void setEpisodeId(int id) { episode_.setId(*this, id); }
    std::shared_ptr<EpisodeModel> episode() const { return episode_.get(); }
    void setEpisode(const std::shared_ptr<EpisodeModel>& episode) { episode_.set(*this, episode); }

    static int calcSeasonNumber() { return 0; } // seasons don't follow each other
    bool equal(const std::shared_ptr<SeasonModel>& season) const { return season && season->id == id; }

    static void describe(Describe<SeasonModel>&);

private:
    bool isMain_ = false, isActive_ = false;
    ModelLink<EpisodeModel> episode_;
};

}
