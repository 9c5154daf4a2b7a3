/*
 * Describes the fields of an episode with their names in the server's data, and follows the links
 * from an episode to those before it.
 */
#include "models/catalogue/EpisodeModel.h"

#include "models/catalogue/EpisodeUserData.h"

namespace game {

DESCRIBE(EpisodeModel) {
    using M = EpisodeModel;
    d.base<GEModel>()
        .creates<GEModel, int, std::string>()
        .tag(geModelAttribute, "user_episode")
        .tag(serverModelType, "Episodes");
    d.field("StarsToUnlock", &M::starsToUnlock, &M::setStarsToUnlock).tag(modelField, "stars");
    d.field("SeasonId", &M::seasonId, &M::setSeasonId).tag(modelField, "season_id");
    d.field("PreviousEpisodeId", &M::previousEpisodeId, &M::setPreviousEpisodeId)
        .tag(modelField, "prev_episode_id");
    d.field("ProductId", &M::productId, &M::setProductId).tag(modelField, "product_id");
}

// Walks back from the new predecessor before anything is changed. If B follows A, then A can't
// follow B: the walk from B would meet A, and in such a circle calcEpisodeNumber() would never
// end.
void EpisodeModel::setPreviousEpisode(const std::shared_ptr<EpisodeModel>& episode) {
    for (auto earlier = episode; earlier; earlier = earlier->previousEpisode())
        if (earlier.get() == this)
            throw Error("the episodes around " + name() + " follow each other in a circle");
    previousEpisode_.set(*this, episode);
}

int EpisodeModel::calcEpisodeNumber() const {
    int number = 0;
    // The first episode has the number 0, the third has 2.
    for (auto episode = previousEpisode(); episode; episode = episode->previousEpisode()) number++;
    return number;
}

std::shared_ptr<EpisodeUserData> EpisodeModel::episodeUserData() const {
    return std::dynamic_pointer_cast<EpisodeUserData>(userData());
}

}
