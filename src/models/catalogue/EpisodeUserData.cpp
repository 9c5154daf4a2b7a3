#include "models/catalogue/EpisodeUserData.h"

#include "models/catalogue/EpisodeModel.h"

namespace game {

DESCRIBE(EpisodeUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(GEUserDataSection, "episodes");
}

bool EpisodeUserData::IsOpened() const {
    if (!IsOpenedField.Value()) return false;
    auto episode = std::static_pointer_cast<EpisodeModel>(Model());
    auto previous = episode ? episode->PreviousEpisode() : nullptr;
    return !previous || (previous->EpisodeUserData() && previous->EpisodeUserData()->IsOpened());
}

UDModifications EpisodeUserData::CreateModificationsOnUnlocking() const {
    return {UDModification::createUDModification<EpisodeModel>(Model()->Name(), IsOpenedField.Name(),
                                                               {.value = 1})};
}

}
