// A series of episodes. The main one is the player's way through the game.
#pragma once

#include "models/catalogue/ModelLink.h"

namespace game {

class EpisodeModel;

class SeasonModel : public GEModel {
public:
    using GEModel::GEModel;

    bool isMain = false;
    bool isActive = false;

    int episodeId() const { return episode_.id(); }
    void setEpisodeId(int id) { episode_.setId(*this, id); }
    std::shared_ptr<EpisodeModel> episode() const { return episode_.get(); }
    void setEpisode(const std::shared_ptr<EpisodeModel>& episode) { episode_.set(*this, episode); }

    static void describe(Describe<SeasonModel>&);

private:
    ModelLink<EpisodeModel> episode_;
};

}
