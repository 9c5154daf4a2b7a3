/*
 * Describes FocusGroupModel as a GEModel created from an int and a string.
 */
#include "models/catalogue/FocusGroupModel.h"

namespace game {

DESCRIBE(FocusGroupModel) { d.base<GEModel>().creates<GEModel, int, std::string>(); }

}
