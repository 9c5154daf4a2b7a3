// What a link leads to. It is made of the answer that the game server gives to the link's id, and runs once. Each kind names the
// answers that it belongs to:
//
//   DESCRIBE(GiftDeepLinkAction) {
//       d.base<AbstractDeepLinkAction>().creates<AbstractDeepLinkAction>().tag("typeOf", "gift");
//   }
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Described.h"
#include "engine/base/Event.h"

namespace game {

class AbstractDeepLinkAction : public Described, public std::enable_shared_from_this<AbstractDeepLinkAction> {
public:
    // Null for an answer that no kind understands.
    static std::shared_ptr<AbstractDeepLinkAction> create(const std::string& kind, const JSONNode& answer,
                                                          const std::string& id);

    Event<std::shared_ptr<AbstractDeepLinkAction>, bool> actionCompleted; // once: whether it has succeeded

    const std::string& id() const { return id_; }
    std::string typeOf() const; // its class
    bool isFinished() const { return isFinished_; }
    bool isExecutedSuccessfully() const { return isExecutedSuccessfully_; }

    // `callback` follows its end. False: it was started before.
    bool tryStartAction(Action<> callback);

    static std::string claimOf(const std::string& id) { return "link." + id; } // says that it was taken

    static void describe(Describe<AbstractDeepLinkAction>&);

protected:
    virtual bool parseJson(const JSONNode& data) = 0; // false: nothing can be done with this answer
    virtual void execute() = 0;                       // ends with finishAction(), at once or later
    void finishAction(bool result);

private:
    std::string id_;
    Action<> callback_;
    bool isExecuting_ = false, isFinished_ = false, isExecutedSuccessfully_ = false;
};

}
