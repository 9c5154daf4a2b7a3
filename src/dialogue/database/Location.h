// A day of the story. Its content lies in the database of the same name.
#pragma once

#include "dialogue/database/Asset.h"

namespace game::parlivo {

class Location : public Asset {
public:
    std::string rewardProduct;
    static void describe(Describe<Location>&);
};

}
