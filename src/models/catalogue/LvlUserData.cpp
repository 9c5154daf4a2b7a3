#include "models/catalogue/LvlUserData.h"

#include "engine/base/Workers.h"
#include "models/catalogue/LvlModel.h"

namespace game {

DESCRIBE(LvlUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(GEUserDataSection, "lvls");
}

LvlUserData::LvlUserData(GEModel& model) : GEUserData(model) {
    state.ValueChangeEvent.add([this](int before, int now) {
        if (before == now || stateChangeEventHandler.isEmpty()) return;
        Workers::post([level = Level(), before] { stateChangeEventHandler.raise(level, before); });
    });
}

std::shared_ptr<LvlModel> LvlUserData::Level() const { return std::static_pointer_cast<LvlModel>(Model()); }

UDModifications LvlUserData::createLvlStateModification(int levelId, int newState) {
    return {UDModification::createUDModification<LvlModel>(levelId, "state", {.value = newState})};
}

}
