/*
 * A single routine, started by make(), waits until the group is settled, asks the server for its
 * products and hands the answer to FocusGroupProductsUpdater. Completion is flagged without a
 * server and after a failed request too, so those who wait should look at productsUpdated() for
 * success.
 */
#include "app/focus/FocusGroupProductsLoader.h"

#include "app/focus/FocusGroupController.h"
#include "app/focus/FocusGroupProductsUpdater.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/profile/UserProfileController.h"
#include "net/AsyncServerRequest.h"
#include "net/CommonFocusGroupsServerApi.h"

namespace game {

DESCRIBE(FocusGroupProductsLoader) { d.implements<IStartService>().creates<IStartService>(); }

void FocusGroupProductsLoader::make() {
    ComponentProvider::registerComponent<FocusGroupProductsLoader>(shared_from_this());
    StepletRunner::immortalInstance()->runSteplet(load());
}

Steplet FocusGroupProductsLoader::load() {
    auto api = serverApi<CommonFocusGroupsServerApi>();
    if (!api) {
        isCompleted_ = true;
        co_return;
    }
    auto session = serverApi<IAuthorizationServerApi>();
    // As long as a decision runs the group may still change, and the products fetched would be
    // those of the old one. For the same reason the group is read after this loop.
    while (session->currentSessionState() != SessionState::Opened ||
           !D::i<FocusGroupController>()->isLoaded())
        co_yield nullptr;
    int group = UserProfileController::profile().focusGroup().productsFocusGroup;
    AsyncServerRequest request(
        [&](const ServerApiCallbacks& callbacks) { api->getFocusGroupProducts(group, callbacks); });
    co_yield request;
    if (request.hasError()) {
        DebugConsole::log("Failed to get fg products: " + request.error().toString(), LogType::Warning);
    } else {
        Steplet update = FocusGroupProductsUpdater::updateProducts(request.response());
        co_yield update;
        // Also true when the catalogue held the same products before.
        areProductsUpdated_ = update.current().as<bool>();
    }
    isCompleted_ = true;
}

}
