// The links by which the player was led to the game. Each has an id, behind which the game server keeps a gift or an offer:
//
//   olvexlinkfb://id=welcome?from=letter
//
// A link stays on this device until the server knows that it was taken, or that there is nothing to take. So neither a missing
// network nor an end of the game loses one; who closes a gift without taking it finds it again with the next click, or at the
// next start. What a link brings is paid once for each player, by a claim. A service of the whole program.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Steplet.h"
#include "outreach/links/AbstractDeepLinkAction.h"
#include "outreach/links/DeepLinkReceiversCollection.h"

namespace game {

class DeeplinksServerApi;

class DeepLinksManager : public IStartService, public std::enable_shared_from_this<DeepLinksManager> {
public:
    using DeepLink = std::shared_ptr<AbstractDeepLinkAction>;

    // Of this device: who has reported each.
    static constexpr const char* waitingLinksPref = "WaitingDeepLinks";
    static constexpr size_t mostWaitingLinks = 20, longestId = 64;

    void checkForNewDeepLinks() { receiversCollection_->checkForNewDeepLinks(); }

    // The first one that is neither over nor taken. None while one is at work.
    template<class Kind = AbstractDeepLinkAction> std::shared_ptr<Kind> getAvailableDeepLink() const {
        for (auto& link : deepLinks_)
            if (auto one = std::dynamic_pointer_cast<Kind>(link); one && isAvailable(*link)) return one;
        return nullptr;
    }
    const std::vector<DeepLink>& getDeepLinks() const { return deepLinks_; } // of this run
    bool hasActiveAction() const { return hasActiveAction_; }

    // One at a time. The callback comes in any case, also when it can't run now; then the result is null.
    DeepLink tryExecuteDeepLinkAction(const DeepLink& action, Action<> callback = {});

    static bool isDeepLinkUsed(const std::string& id); // the player has what it brings

    // "id=welcome" of the link above; empty: it has no such part.
    static std::string getEncryptedLinkPart(const std::string& fullLink);
    // "welcome" of that. Empty for what is no id: letters, digits, "-" and "_".
    static std::string parseDeepLinkString(const std::string& link);

    void make() override;
    void onDataLoaded() override;
    static void describe(Describe<DeepLinksManager>&);

private:
    bool isAvailable(const AbstractDeepLinkAction& link) const;
    void onLinksUpdated();
    void add(const std::string& id, const std::string& receiver);
    Steplet lookUp();
    void onAnswer(const std::string& id, const JSONNode& answer);
    void onCompleted(const DeepLink& action, bool result);
    void markAsUsed(const std::string& id);
    void forget(const std::string& id, const std::string& reason);
    void save() const;

    std::shared_ptr<DeepLinkReceiversCollection> receiversCollection_ =
        std::make_shared<DeepLinkReceiversCollection>();
    std::vector<DeepLink> deepLinks_;
    OrderedMap<std::string, std::string> waiting_; // the receiver of each, by id
    std::deque<std::string> deepLinkStrings_;      // ids that the server has yet to explain
    Steplet lookUp_;
    bool hasActiveAction_ = false;
};

}
