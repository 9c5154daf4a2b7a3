// The letters between the player and friends: lives, moves and gold that they send each other, questions and thanks. The game
// server keeps them, the social network carries the message. A service of the whole program.
//
//   letters->sendRequest("ask_life", friends, {this, &Page::onSent});
//   letters->deleteRequests({letter}, {this, &Page::onTaken});      takes what it brings, and answers it
//
// It looks into the box after each log-in, and forgets it at the log-out; refresh() looks once more. Whoever is asked is
// answered after `patience` at the latest; what the server has done by then shows at the next look.
#pragma once

#include "core/ports/ISocialNetworkService.h"
#include "core/ports/IStartService.h"
#include "net/AsyncServerRequest.h"
#include "social/letters/RequestStorage.h"
#include "social/letters/UserRequest.h"

namespace game {

class ISocialRequestModelProviderServerApi;

class SocialRequestController : public Scriptlet, public virtual IStartService {
public:
    static constexpr double patience = 10; // seconds

    Event<bool> requestsLoaded; // after each look into the box
    Event<> changed;            // a letter has come or gone
    Event<UserRequest> taken;   // one after the other, in the frame in which they are paid
    Event<UserRequest> arrived; // one that needs no answer and was put away: gold, thanks, a new friend

    void init(); // forgets all letters
    void loadRequests();
    void refresh(); // the same, but only for who is logged in to a social network

    bool isRequestsLoaded() const { return isRequestsLoaded_; }
    const UserRequests& incomingRequests() const { return incoming_; }
    const UserRequests& outgoingRequests() const { return outgoing_; }
    UserRequests incomingDisplayableRequests() const; // unread ones about lives, and their like
    UserRequests getIncomingByType(const std::string& type) const;
    // Those who have no letter of this type on its way from the player.
    SocialUsers filterUsersByOutgoingRequests(const std::string& type, const SocialUsers& users) const;
    bool isOnItsWay(const std::string& type, const std::string& userId) const;

    UserRequests takeNews(); // the latest of those that were put away; from now on somebody shows them
    const UserRequests& news() const { return news_; }

    bool isSending() const { return sending_.isRunning(); }
    bool isAccepting() const { return accepting_.isRunning(); }
    // False: nobody got it. One at a time; `localization` is the key of another text.
    void sendRequest(const std::string& type, const SocialUsers& recipients, Action<bool> done = {},
                     const std::string& localization = {});
    void deleteRequests(const UserRequests& requests, Action<bool> done = {}); // one at a time, too

    void make() override;
    static void describe(Describe<SocialRequestController>&);

private:
    struct Box {
        UserRequests incoming, outgoing;
    };
    using Answer = std::shared_ptr<std::optional<JSONNode>>;

    static std::shared_ptr<ISocialRequestModelProviderServerApi> server();
    Steplet waitFor(Steplet work); // no longer than `patience`; it goes on

    Steplet load();
    void finishLoading(bool isLoaded);
    UserRequests readLetters(const JSONNode& records, bool needSender) const;
    Steplet findSenders(std::shared_ptr<Box> box);
    bool isGone(const UserRequest& letter) const;

    Steplet processIncoming();
    Steplet answer(UserRequests answers, std::shared_ptr<bool> isDone);
    Steplet putAway(UserRequests letters, std::shared_ptr<bool> isDone);

    Steplet send(std::string type, SocialUsers recipients, std::string text, Action<bool> done);
    Steplet deliver(std::string type, SocialUsers recipients, std::string text, std::shared_ptr<bool> isDone);
    Steplet expectAnswers();

    Steplet accept(UserRequests requests, Action<bool> done);
    Steplet take(UserRequests requests, std::shared_ptr<bool> isDone);
    Steplet remove(std::vector<int> ids, Answer removed);
    Steplet answerTaken(JSONNode letters);

    Steplet create(UserRequests requests, Answer answer);
    void pay(const JSONNode& records, bool isAnswered = true) const;
    UserRequests answersTo(const UserRequests& requests) const;

    Ref<RequestStorage> storage_;
    UserRequests incoming_, outgoing_, news_;
    bool isRequestsLoaded_ = false;
    std::map<int, int> brought_; // how much, by letter; those that the server knew
    std::set<int> gone_;         // letters that were put away, though a late answer may still have them
    Steplet loading_, processing_, sending_, accepting_, expecting_;
};

}
