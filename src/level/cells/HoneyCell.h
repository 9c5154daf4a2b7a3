// A paint pool: after each move it turns the plain block on it into the next of its colours.
#pragma once

#include "level/board/Cell.h"

namespace game {

class HoneyCell : public Cell {
public:
    static constexpr double dipping = 0.4; // seconds
    std::vector<std::string> colours{"yellowBlock", "purpleBlock"};

    void setCellModel(std::shared_ptr<const CellModel> model) override;
    static void describe(Describe<HoneyCell>&);

private:
    void onMove();
    Steplet dip(std::string colour);
};

}
