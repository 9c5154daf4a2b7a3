// Writes up to two days in hours: "24 h" sounds like more than one day.
#pragma once

#include "goods/views/VexelUIResourceView.h"

namespace game {

class HoursResourceView : public VexelUIInfiniteResourceView {
public:
    static void describe(Describe<HoursResourceView>&);

protected:
    std::string getAmountStr(float amount) const override;
};

}
