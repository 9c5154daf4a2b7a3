// A chapter of a season: some levels before one background.
#pragma once

#include "data/gem/ProductModel.h"
#include "models/catalogue/SeasonModel.h"

namespace game {

class EpisodeUserData;

class EpisodeModel : public GEModel {
public:
    using GEModel::GEModel;

    int StarsToUnlock = 0;

    int SeasonId() const { return season_.Id(); }
    void SetSeasonId(int id) { season_.SetId(*this, id); }
    std::shared_ptr<SeasonModel> Season() const { return season_.get(); }
    void SetSeason(const std::shared_ptr<SeasonModel>& season) { season_.set(*this, season); }

    int PreviousEpisodeId() const { return previousEpisode_.Id(); }
    void SetPreviousEpisodeId(int id) { previousEpisode_.SetId(*this, id); }
    std::shared_ptr<EpisodeModel> PreviousEpisode() const { return previousEpisode_.get(); }
    void SetPreviousEpisode(
        const std::shared_ptr<EpisodeModel>& episode); // throws when it comes after this one

    int ProductId() const { return product_.Id(); }
    void SetProductId(int id) { product_.SetId(*this, id); }
    std::shared_ptr<ProductModel> Product() const { return product_.get(); } // which unlocks it
    void SetProduct(const std::shared_ptr<ProductModel>& product) { product_.set(*this, product); }

    int CalcEpisodeNumber() const;                                  // how many come before it
    std::shared_ptr<game::EpisodeUserData> EpisodeUserData() const; // null until the player's data was loaded

    static void describe(Describe<EpisodeModel>&);

private:
    ModelLink<SeasonModel> season_;
    ModelLink<EpisodeModel> previousEpisode_;
    ModelLink<ProductModel> product_;
};

}
