/*
 * Turns an answer of the server into an action and sees that it runs and ends once. create() looks
 * the kind up in a table built at the first call; tryStartAction() then hands over to execute(),
 * whose finishAction() reports back.
 */
#include "outreach/links/AbstractDeepLinkAction.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/Subclasses.h"
#include "telemetry/Events.h"

namespace game {

DESCRIBE(AbstractDeepLinkAction) {}

std::shared_ptr<AbstractDeepLinkAction> AbstractDeepLinkAction::create(const std::string& kind,
                                                                       const JSONNode& answer,
                                                                       const std::string& id) {
    static const auto kinds = Subclasses<AbstractDeepLinkAction>::by("typeOf");
    auto type = kinds.find(kind);
    auto action = type == kinds.end() ? nullptr : type->second->create<AbstractDeepLinkAction>();
    if (action) action->id_ = id;
    return action && action->parseJson(answer) ? action : nullptr;
}

std::string AbstractDeepLinkAction::typeOf() const { return Type::of(*this).name(); }

// The flag is never reset, so an action that failed can't be started again either.
bool AbstractDeepLinkAction::tryStartAction(Action<> callback) {
    if (std::exchange(isExecuting_, true)) {
        DebugConsole::log("DeepLinks", "Action is already started", LogType::Warning);
        return false;
    }
    callback_ = std::move(callback);
    notify(DeepLinkActionStarted{{id_, typeOf()}});
    execute();
    return true;
}

void AbstractDeepLinkAction::finishAction(bool result) {
    if (std::exchange(isFinished_, true)) return;
    isExecutedSuccessfully_ = result;
    notify(DeepLinkActionEnded{{id_, typeOf()}, result});
    // The callback comes before actionCompleted, so while it runs DeepLinksManager still holds
    // this action for the active one.
    std::exchange(callback_, {})();
    actionCompleted.raise(shared_from_this(), result);
}

}
