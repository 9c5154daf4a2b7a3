// A group of players that boards may be for, as the editors of levels know it.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

class FocusGroupModel : public GEModel {
public:
    using GEModel::GEModel;
    static void describe(Describe<FocusGroupModel>&);
};

}
