// Decides in which focus group the player is: that chooses products, levels and quests.
//
// The game server names the present group and the next one at each log-in. The player goes to the next when its quests
// are the same or may change, in a quiet moment, and only once its products are stored. Until then, and whenever
// something fails, all of the old group holds.
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IFocusGroupController.h"
#include "core/ports/IStartService.h"
#include "data/profile/FocusGroupInfo.h"
#include "engine/base/Steplet.h"

namespace game {

class CommonFocusGroupsServerApi;

class FocusGroupController : public IFocusGroupController,
                             public IStartService,
                             public std::enable_shared_from_this<FocusGroupController> {
public:
    ~FocusGroupController() override { decision_.stop(); }
    void make() override; // from now on each log-in begins a decision

    // No decision is running, and the first one has ended.
    bool isLoaded() const { return isLoaded_ && !decision_.isRunning(); }
    // Asks for a move. It comes after a decision that is running.
    void switchFocusGroup(const std::string& nextFocusGroup);
    Event<>& focusGroupChanged() override { return focusGroupChanged_; }
    static void describe(Describe<FocusGroupController>&);

private:
    struct Next {
        std::string id;
        std::optional<FocusGroupInfo> info = {}; // absent: the server has to tell it
        int rank = 0;                            // the highest level that the player has won
    };
    void onLogIn(const JSONNode& answer);
    void decide(Next next);
    Steplet decideAll();
    Steplet moveUserToFocusGroup(Next next);
    static std::string whatForbids(const FocusGroupInfo& info); // the move there; empty: nothing
    void saveFocusGroupParameters(const Next& next) const;

    std::shared_ptr<CommonFocusGroupsServerApi> api_; // null without a server
    std::optional<Next> next_;                        // to be decided
    bool isLoaded_ = false;
    Steplet decision_;
    Event<> focusGroupChanged_;
};

}
