// A series of episodes. The main one is the player's way through the game.
#pragma once

#include "models/catalogue/ModelLink.h"

namespace game {

class EpisodeModel;

class SeasonModel : public GEModel {
public:
    using GEModel::GEModel;

    bool IsMain = false;
    bool IsActive = false;

    int EpisodeId() const { return episode_.Id(); }
    void SetEpisodeId(int id) { episode_.SetId(*this, id); }
    std::shared_ptr<EpisodeModel> Episode() const { return episode_.get(); }
    void SetEpisode(const std::shared_ptr<EpisodeModel>& episode) { episode_.set(*this, episode); }

    static void describe(Describe<SeasonModel>&);

private:
    ModelLink<EpisodeModel> episode_;
};

}
