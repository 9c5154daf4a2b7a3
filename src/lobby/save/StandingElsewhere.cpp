#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/sync/ProgressKnowledge.h"
#include "lobby/save/IsoModel.h"
#include "lobby/save/IsoModelUserData.h"

namespace game {

namespace {

// People walk about on each device. Nobody is further by that.
class StandingElsewhere : public ProgressKnowledge {
public:
    bool isStep(const UDModification& change) const override {
        using Keys = IsoModelUserData::Keys;
        if (change.modelType != &Type::of<IsoModel>()) return true;
        auto person = D::i<AbstractGEManager>()->getModelManager()->getModel<IsoModel>(change.model_name_id);
        if (!person || person->type != IsoModel::isoAlive || !person->isoUserData()) return true;
        JSONNode now = person->isoUserData()->json(), then = JSON::objectOf(change.string_value);
        return now[Keys::active].value() != then[Keys::active].value() ||
               now[Keys::view].value() != then[Keys::view].value();
    }
    static void describe(Describe<StandingElsewhere>&);
};
DESCRIBE(StandingElsewhere) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

}

}
