// Keeps the levels of the player's focus group as the game server has them: those that the player hasn't won yet are
// fetched beside the play, one at a time, when the server's are newer. One with a fault changes nothing, unless its level has
// no other: then what is faulty is left out.
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IStartService.h"
#include "engine/base/Event.h"
#include "engine/base/Steplet.h"

namespace game {

class InGameFocusGroupUpdatingServerApi;
class InGameGEModelManager;
class InGameSelectorModel;

class ServerIngameModelsUpdater : public IStartService,
                                  public std::enable_shared_from_this<ServerIngameModelsUpdater> {
public:
    static constexpr double restartLoadingInterval = 30; // seconds after a failure

    ~ServerIngameModelsUpdater() override { work_.stop(); }
    void make() override;  // without a server nothing happens
    void restartLoading(); // also when the catalogue has got new levels

    bool isLoading() const { return isLoading_; }
    int loadingIndex() const { return loadingIndex_; }
    int loadingQueueSize() const { return int(loadingQueue_.size()); }
    bool isMainSeasonLoaded() const;
    Event<> onSuccessfullyLoaded; // all that was newer is here
    static void describe(Describe<ServerIngameModelsUpdater>&);

private:
    struct SelectorInfo {
        int seasonWeight = 0,
            levelNumber = 0; // the main season comes first; a name that is no number counts as 0
        std::string levelName;
        int updatedAt = 0; // Unix time
        auto operator<=>(const SelectorInfo&) const = default;
    };

    Steplet work();
    Steplet loadAll();               // the routine's value tells whether it worked
    Steplet load(SelectorInfo info); // likewise
    void fillLoadingQueue();
    std::shared_ptr<InGameSelectorModel> findSelector(int levelId) const;
    void removeUnusedBoards();

    std::shared_ptr<InGameFocusGroupUpdatingServerApi> api_;
    std::shared_ptr<InGameGEModelManager> modelManager_;
    JSONNode levels_; // the server's list; nothing: to be asked for
    std::vector<SelectorInfo> loadingQueue_;
    std::set<SelectorInfo> refused_; // they can't be played
    int loadingIndex_ = 0;
    bool isLoading_ = false, shouldRestart_ = false, isLevelFinished_ = false;
    Steplet work_;
};

}
