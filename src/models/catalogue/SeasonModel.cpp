#include "models/catalogue/SeasonModel.h"

#include "models/catalogue/EpisodeModel.h"

namespace game {

DESCRIBE(SeasonModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>().tag(GEModelAttribute, "season");
    d.field("IsMain", &SeasonModel::IsMain).tag(ModelField, "main");
    d.field("IsActive", &SeasonModel::IsActive).tag(ModelField, "active");
    d.field("EpisodeId", &SeasonModel::EpisodeId, &SeasonModel::SetEpisodeId).tag(ModelField, "episode_id");
}

}
