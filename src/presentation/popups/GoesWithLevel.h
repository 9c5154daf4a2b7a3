// Beside a popup that sells something for a level: it closes once the level doesn't count any more.
//
//   GoesWithLevel::bind(*this, level);
#pragma once

#include "models/catalogue/LvlModel.h"
#include "ui/popups/Popup.h"

namespace game {

class GoesWithLevel : public Scriptlet {
public:
    static void bind(Popup& popup, std::shared_ptr<LvlModel> level);

    void onFrame() override;
    static void describe(Describe<GoesWithLevel>&);

private:
    std::shared_ptr<LvlModel> level_;
};

}
