// The data of this game: which managers it has, and what the player reads when it can't be had.
#pragma once

#include "app/startup/Loader.h"

namespace game {

class FMMobileLoader : public Loader {
public:
    static void describe(Describe<FMMobileLoader>&);

protected:
    Ref<CommonGEManager> createGEManager() override;
    void afterInitGEManager() override;
    std::string reasonOfFailure() const override;
};

}
