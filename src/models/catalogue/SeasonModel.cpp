#include "models/catalogue/SeasonModel.h"

#include "models/catalogue/EpisodeModel.h"

namespace game {

DESCRIBE(SeasonModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>().tag(geModelAttribute, "season");
    d.field("IsMain", &SeasonModel::isMain, &SeasonModel::setIsMain).tag(modelField, "main");
    d.field("IsActive", &SeasonModel::isActive, &SeasonModel::setIsActive).tag(modelField, "active");
    d.field("EpisodeId", &SeasonModel::episodeId, &SeasonModel::setEpisodeId).tag(modelField, "episode_id");
}

}
