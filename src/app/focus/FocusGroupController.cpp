/*
 * Wishes for a group come from the log-in, the build settings or switchFocusGroup(), and all pass
 * through decide() into the single slot next_. One routine, decideAll(), empties that slot move by
 * move, so two moves never overlap. A move completes the group's data, looks for what forbids it,
 * has the products stored, and only then writes the profile and raises the event that makes
 * GameParameters load again. make() has to come first, since it sets up api_ and the handlers.
 */
#include "app/focus/FocusGroupController.h"

#include "app/focus/FocusGroupProductsUpdater.h"
#include "app/focus/QuietMoment.h"
#include "core/json/JSONNumbers.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/parameters/GameParameters.h"
#include "data/profile/UserProfileController.h"
#include "net/AsyncServerRequest.h"
#include "net/CommonAuthorizationServerApi.h"
#include "net/CommonFocusGroupsServerApi.h"

namespace game {

DESCRIBE(FocusGroupController) { d.implements<IStartService>().creates<IStartService>(); }

void FocusGroupController::make() {
    ComponentProvider::registerComponent<FocusGroupController>(shared_from_this());
    ComponentProvider::registerComponent<IFocusGroupController>(shared_from_this());
    focusGroupChanged_.add({this, [] { D::i<GameParameters>()->restartLoading(); }});
    auto session = serverApi<CommonAuthorizationServerApi>();
    api_ = serverApi<CommonFocusGroupsServerApi>();
    // Without a session no log-in will ever settle this, so it counts as loaded at once. A failed
    // log-in does the same, or those who wait for isLoaded() would wait on.
    isLoaded_ = !session;
    if (!session) return;
    session->loginSuccessCompletedEvent().add({this, &FocusGroupController::onLogIn});
    session->loginFailedCompletedEvent.add({this, [this] { isLoaded_ = true; }});
}

void FocusGroupController::onLogIn(const JSONNode& answer) {
    if (!answer.count()) return; // the session was open before
    isLoaded_ = true;
    int forced = CustomBuildSettings::instance()->forcedFocusGroupId;
    // An id of 0 or more overrides the server's choice. Only the id is known, so the move asks for
    // the rest.
    if (forced >= 0) return decide({std::to_string(forced)});
    auto next = JSONNumbers::parse<int>(answer["nextFocusGroup"]),
         current = JSONNumbers::parse<int>(answer["currentFocusGroup"]);
    if (!current) return;
    // With current 5 and next 7 this is 7; without a next it is 5, and the decision then just
    // refreshes the stored data of that group.
    int id = next.value_or(*current);
    decide({Text::toText(id), FocusGroupInfo::fromJson(answer, id, next ? "next" : "current"),
            answer["rank"].asInt()});
}

void FocusGroupController::switchFocusGroup(const std::string& nextFocusGroup) { decide({nextFocusGroup}); }

void FocusGroupController::decide(Next next) {
    next_ = std::move(next);
    // A running routine finds next_ by itself. A newer wish replaces one that still waits, so the
    // last one counts.
    if (api_ && !decision_.isRunning())
        decision_ = StepletRunner::immortalInstance()->runSteplet(decideAll());
}

// Waits for the profile's model, which each move reads and writes. The slot is emptied before a
// move begins, so a wish that arrives meanwhile gets a round of its own.
Steplet FocusGroupController::decideAll() {
    while (!UserProfileController::profile().modelLoaded()) co_yield nullptr;
    while (next_) co_yield moveUserToFocusGroup(*std::exchange(next_, {}));
}

static void tellWhyNot(const std::string& group, const std::string& reason) {
    DebugConsole::log("The player can't go to focus group " + group + ": " + reason, LogType::Warning);
}

Steplet FocusGroupController::moveUserToFocusGroup(Next next) {
    if (!next.info) {
        int id = Text::parse<int>(next.id).value_or(0);
        AsyncServerRequest info(
            [&](const ServerApiCallbacks& callbacks) { api_->getFocusGroupInfo(id, callbacks); });
        co_yield info;
        if (info.hasError()) co_return tellWhyNot(next.id, info.error().toString());
        next.info = FocusGroupInfo::fromJson(info.response(), id, "");
    }
    // The player is there already: the data is saved afresh, but no products are fetched and no
    // event is raised.
    if (next.id == UserProfileController::profile().focusGroupId()) {
        saveFocusGroupParameters(next);
        co_return;
    }
    if (std::string reason = whatForbids(*next.info); !reason.empty()) {
        tellWhyNot(next.id, reason);
        // The server is told the group in which the player remains.
        api_->updateUserFocusGroupId(UserProfileController::profile().focusGroupId());
        co_return;
    }
    int products = next.info->productsFocusGroup;
    // Compares the products' group, not the id: two groups that share products 3 need no request
    // between them.
    if (products != UserProfileController::profile().focusGroup().productsFocusGroup) {
        AsyncServerRequest request(
            [&](const ServerApiCallbacks& callbacks) { api_->getFocusGroupProducts(products, callbacks); });
        co_yield request;
        if (request.hasError()) co_return tellWhyNot(next.id, request.error().toString());
        Steplet update = FocusGroupProductsUpdater::updateProducts(request.response());
        co_yield update;
        // The new products are not stored, so the profile keeps the old group to match them.
        if (!update.current().as<bool>()) co_return;
    }
    co_yield QuietMoment();
    // Saved before the event, so that its listeners already read the new group.
    saveFocusGroupParameters(next);
    DebugConsole::log("The player is in focus group " + next.id);
    focusGroupChanged_.raise();
}

// Looks at quests only. With a maximum of 4, quests of group 5 are refused; a differing group
// within the limit still needs the profile's leave, while the same one passes.
std::string FocusGroupController::whatForbids(const FocusGroupInfo& info) {
    int quests = UserProfileController::profile().focusGroup().questsFocusGroup;
    if (info.questsFocusGroup > CustomBuildSettings::instance()->maxFocusGroupId)
        return "this game has no quests of group " + Text::toText(info.questsFocusGroup);
    if (info.questsFocusGroup != quests && !UserProfileController::profile().questFocusGroupChangeAllowed())
        return "the quests stay those of group " + Text::toText(quests);
    return "";
}

void FocusGroupController::saveFocusGroupParameters(const Next& next) const {
    UserProfileController::profile().setFocusGroup(*next.info);
    UserProfileController::profile().setFocusGroupId(next.id);
    // Only ever raises the level: with 30 won, a rank of 42 gives 42 and a rank of 10 changes
    // nothing. Moves that know only an id have rank 0.
    if (UserProfileController::profile().maximalWonLevel() < next.rank)
        UserProfileController::profile().setMaximalWonLevel(next.rank);
    UserProfileController::profile().saveUserProfile();
    api_->updateUserFocusGroupId(next.id);
}

}
