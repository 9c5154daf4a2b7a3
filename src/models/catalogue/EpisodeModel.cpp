#include "models/catalogue/EpisodeModel.h"

#include "models/catalogue/EpisodeUserData.h"

namespace game {

DESCRIBE(EpisodeModel) {
    using M = EpisodeModel;
    d.base<GEModel>()
        .creates<GEModel, int, std::string>()
        .tag(GEModelAttribute, "user_episode")
        .tag(ServerModelType, "Episodes");
    d.field("StarsToUnlock", &M::StarsToUnlock).tag(ModelField, "stars");
    d.field("SeasonId", &M::SeasonId, &M::SetSeasonId).tag(ModelField, "season_id");
    d.field("PreviousEpisodeId", &M::PreviousEpisodeId, &M::SetPreviousEpisodeId)
        .tag(ModelField, "prev_episode_id");
    d.field("ProductId", &M::ProductId, &M::SetProductId).tag(ModelField, "product_id");
}

void EpisodeModel::SetPreviousEpisode(const std::shared_ptr<EpisodeModel>& episode) {
    for (auto earlier = episode; earlier; earlier = earlier->PreviousEpisode())
        if (earlier.get() == this)
            throw Error("the episodes around " + Name() + " follow each other in a circle");
    previousEpisode_.set(*this, episode);
}

int EpisodeModel::CalcEpisodeNumber() const {
    int number = 0;
    for (auto episode = PreviousEpisode(); episode; episode = episode->PreviousEpisode()) number++;
    return number;
}

std::shared_ptr<EpisodeUserData> EpisodeModel::EpisodeUserData() const {
    return std::dynamic_pointer_cast<game::EpisodeUserData>(UserData());
}

}
