/*
 * Links each model to its base, so that the unused moves rule builds on the moves rule, and
 * declares each creatable as a BaseModel.
 */
#include "level/spare/AdaptiveRuleModels.h"

namespace game {

DESCRIBE(AdaptiveRuleModel) { d.base<BaseModel>().creates<BaseModel>(); }
DESCRIBE(MovesAdaptiveRuleModel) { d.base<AdaptiveRuleModel>().creates<BaseModel>(); }
DESCRIBE(LevelUnusedMovesAdaptiveRuleModel) { d.base<MovesAdaptiveRuleModel>().creates<BaseModel>(); }
DESCRIBE(TargetsAdaptiveRuleModel) { d.base<AdaptiveRuleModel>().creates<BaseModel>(); }
DESCRIBE(ShuffleLockerModel) { d.base<BaseModel>().creates<BaseModel>(); }

}
