// The game-entity manager of this game: which data its entities come from, and who manages them.
#pragma once

#include "data/gem/CommonGEManager.h"

namespace game {

class RuxaGEManager : public CommonGEManager {
public:
    static void describe(Describe<RuxaGEManager>&);

protected:
    std::shared_ptr<AbstractGEModelManager> createModelManager() override;
    std::shared_ptr<ILevelManager> createLevelManager() override;
    std::shared_ptr<AbstractModelProvider> createAllModelProvider() override;
    void onSuccessLoading() override;

private:
    std::shared_ptr<AbstractModelProvider> inGameModelProvider_; // of selectors and boards
};

}
