// A chapter of a season: some levels before one background.
#pragma once

#include "data/products/ProductModel.h"
#include "models/catalogue/SeasonModel.h"

namespace game {

class EpisodeUserData;

class EpisodeModel : public GEModel {
public:
    using GEModel::GEModel;

    int starsToUnlock() const { return starsToUnlock_; }
    void setStarsToUnlock(int stars) { change(starsToUnlock_, stars); }

    int seasonId() const { return season_.id(); }
    void setSeasonId(int id) { season_.setId(*this, id); }
    std::shared_ptr<SeasonModel> season() const { return season_.get(); }
    void setSeason(const std::shared_ptr<SeasonModel>& season) { season_.set(*this, season); }

    int previousEpisodeId() const { return previousEpisode_.id(); }
    void setPreviousEpisodeId(int id) { previousEpisode_.setId(*this, id); }
    std::shared_ptr<EpisodeModel> previousEpisode() const { return previousEpisode_.get(); }
    // Throws when it comes after this one.
    void setPreviousEpisode(const std::shared_ptr<EpisodeModel>& episode);

    int productId() const { return product_.id(); }
    void setProductId(int id) { product_.setId(*this, id); }
    std::shared_ptr<ProductModel> product() const { return product_.get(); } // which unlocks it
    void setProduct(const std::shared_ptr<ProductModel>& product) { product_.set(*this, product); }

    int calcEpisodeNumber() const;                            // how many come before it
    std::shared_ptr<EpisodeUserData> episodeUserData() const; // null until the player's data was loaded

    static void describe(Describe<EpisodeModel>&);

private:
    int starsToUnlock_ = 0;
    ModelLink<SeasonModel> season_;
    ModelLink<EpisodeModel> previousEpisode_;
    ModelLink<ProductModel> product_;
};

}
