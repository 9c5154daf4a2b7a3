/*
 * Exchanges letters with the game server and keeps the player's box. load() reads into a separate
 * Box, finds the senders and only then replaces the lists, after which processIncoming() handles
 * the letters that need no tap. Taking and putting away both pass through remove(), which notes
 * the ids, has the server cross them off, pays the goods and marks them in gone_; create() posts
 * new letters and answers. The steps report through shared pointers that stay empty or false on
 * failure, and the long-running ones are kept in members so that each runs once at a time.
 */
#include "social/letters/SocialRequestController.h"

#include "core/i18n/Localization.h"
#include "core/json/JSONNumbers.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/PlayerName.h"
#include "engine/base/Awaited.h"
#include "engine/scene/Time.h"
#include "goods/claims/Claims.h"
#include "net/ISocialRequestModelProviderServerApi.h"
#include "social/letters/LetterGoods.h"
#include "social/letters/LetterKind.h"
#include "social/letters/PostBag.h"
#include "social/letters/RequestTextProvider.h"
#include "social/profile/PlayerFigures.h"

namespace game {

DESCRIBE(SocialRequestController) { d.base<Scriptlet>().implements<IStartService>(); }

static constexpr double retryPause = 10; // seconds

static std::vector<int> idsOf(const UserRequests& letters) {
    std::vector<int> ids;
    for (auto& letter : letters)
        if (letter.id) ids.push_back(*letter.id);
    return ids;
}

void SocialRequestController::make() {
    ComponentProvider::registerInSingleScope<PostBag>();
    init();
    if (auto social = D::i<ISocialNetworkService>())
        social->logoutCompleted().add({this, [this](bool isLoggedOut, const std::string&) {
                                           if (isLoggedOut) init();
                                       }});
    auto session = serverApi<IAuthorizationServerApi>();
    if (!session) return;
    // A login with an empty answer changes nothing; otherwise all is dropped and loaded anew for
    // the session that has opened.
    session->loginSuccessCompletedEvent().add({this, [this](const JSONNode& answer) {
                                                   if (!answer.count()) return; // it was open before
                                                   init();
                                                   refresh();
                                               }});
}

// Back to an empty box that counts as not loaded. The routines stop before the lists are cleared,
// as they would otherwise go on working with letters of the former session.
void SocialRequestController::init() {
    storage_ = ComponentProvider::registerInSingleScope<RequestStorage>();
    for (auto& routine : {loading_, processing_, expecting_}) stopSteplet(routine);
    incoming_.clear();
    outgoing_.clear();
    news_.clear();
    gone_.clear();
    isRequestsLoaded_ = false;
    changed.raise();
}

std::shared_ptr<ISocialRequestModelProviderServerApi> SocialRequestController::server() {
    return serverApi<ISocialRequestModelProviderServerApi>(true);
}

// Gives up after `patience` without stopping the work, which may still end later. So the callers
// read the outcome from a shared flag and not from a local one.
Steplet SocialRequestController::waitFor(Steplet work) {
    double end = Time::unscaled() + patience;
    while (work.isRunning() && Time::unscaled() < end) co_yield nullptr;
}

// The box.

void SocialRequestController::refresh() {
    auto social = D::i<ISocialNetworkService>();
    if (social && social->isLogIn()) loadRequests();
}

void SocialRequestController::loadRequests() {
    // A call during a running load starts no second one; requestsLoaded of the first serves both.
    if (!loading_.isRunning()) loading_ = startSteplet(load());
}

void SocialRequestController::finishLoading(bool isLoaded) {
    requestsLoaded.raise(isLoaded);
    if (isLoaded) changed.raise();
}

// The letters stay as they were until the new ones are there with all their senders.
Steplet SocialRequestController::load() {
    auto api = server();
    if (!api) {
        finishLoading(false);
        co_return;
    }
    // There is no time limit here: the state is looked at ten times a second until the session is
    // open, or until init() stops the load.
    auto session = serverApi<IAuthorizationServerApi>();
    while (session && session->currentSessionState() != SessionState::Opened) co_yield RealSeconds{0.1};
    AsyncServerRequest request(
        [&](ServerApiCallbacks callbacks) { api->getAllSocialRequests(std::move(callbacks)); });
    co_yield request;
    if (request.hasError()) {
        DebugConsole::log("Error loading all requests from ServerApi: " + request.error().toString());
        finishLoading(false);
        co_return;
    }
    auto box = std::make_shared<Box>();
    bool isRead = true;
    try {
        JSONNode answer = request.response();
        // The kinds come first, because readLetters() turns each requestId into a type through
        // storage_.
        storage_->loadRequests(answer["requests"]);
        box->incoming = readLetters(answer["incomingRequests"], true);
        box->outgoing = readLetters(answer["outgoingRequests"], false);
        // Taken from the raw records and not from box->incoming, where paid letters are missing
        // already: the marks of just those must stay while the server lists them.
        std::set<int> listed;
        for (auto& letter : answer["incomingRequests"].childs()) listed.insert(letter["id"].asInt());
        LetterGoods::forgetOld(listed);
    } catch (const std::exception& fault) {
        DebugConsole::log(std::string("Error parsing response for requests: ") + fault.what());
        isRead = false;
    }
    if (isRead) co_yield findSenders(box);
    if (isRead) {
        incoming_ = std::move(box->incoming);
        outgoing_ = std::move(box->outgoing);
        isRequestsLoaded_ = true;
        // If an earlier pass still runs, the new letters stay in incoming_ until a later load
        // starts the next.
        if (!processing_.isRunning()) processing_ = startSteplet(processIncoming());
    }
    finishLoading(isRead);
}

UserRequests SocialRequestController::readLetters(const JSONNode& records, bool needSender) const {
    if (!records.isArray()) throw JSONError("the letters are no list");
    UserRequests letters;
    std::set<std::string> faults; // a line for each kind is enough
    for (const JSONNode& record : records.childs()) {
        // A faulty record is skipped and logged, so one of them doesn't cost the others. Only a
        // value that is no list throws to the caller.
        try {
            UserRequest letter = UserRequest::fromJSON(record);
            letter.requestType = storage_->getTypeById(letter.requestId);
            if (!LetterKind::find(letter.requestType))
                throw JSONError("an unknown kind of letter " + letter.requestType);
            // Incoming letters need a sender and mustn't be taken already; records of outgoing or
            // just removed ones pass without that check.
            if (!needSender || (!letter.fromId.empty() && !isGone(letter))) letters.push_back(letter);
        } catch (const std::exception& fault) {
            if (faults.insert(fault.what()).second)
                DebugConsole::log(std::string("Error ") + fault.what() + " parsing UserRequest from " +
                                  record.toString().substr(0, 300));
        }
    }
    return letters;
}

bool SocialRequestController::isGone(const UserRequest& letter) const {
    // gone_ covers this session, also when an older load still lists the letter; the paid mark
    // outlasts a restart.
    return letter.id && (gone_.contains(*letter.id) || Claims::isPaid(LetterGoods::claimOf(*letter.id)));
}

// Whose sender nobody knows is left out.
Steplet SocialRequestController::findSenders(std::shared_ptr<Box> box) {
    // A set, so that a friend with three letters is asked for once.
    std::set<std::string> ids;
    for (auto& letter : box->incoming) ids.insert(letter.fromId);
    auto social = D::i<ISocialNetworkService>();
    Awaited<UserActionResults> people;
    while (social && !ids.empty() && !people.hasCome()) {
        // The flag carries the failure out of the handler, where co_yield isn't allowed. A busy
        // service is asked again after 0.1 seconds.
        bool isAsked = true;
        try {
            social->getUserInfo({ids.begin(), ids.end()}, people);
        } catch (const ConcurrentCallException&) {
            isAsked = false;
        }
        if (!isAsked) co_yield RealSeconds{0.1};
        if (!isAsked) continue;
        double end = Time::unscaled() + patience;
        while (!people.hasCome() && Time::unscaled() < end) co_yield nullptr;
        // Silence counts as an empty answer: it ends the loop, and the letters, now without known
        // senders, are dropped from this load.
        if (!people.hasCome()) people({});
    }
    std::map<std::string, SocialUserPtr> known;
    for (auto& one : people.valueOr({}))
        if (one.result && one.user) known[one.user->id()] = one.user;
    // An unknown id gives a null pointer here, by which the next step finds the letters to drop.
    for (auto& letter : box->incoming) letter.fromUser = known[letter.fromId];
    if (std::erase_if(box->incoming, [](auto& letter) { return !letter.fromUser; }))
        DebugConsole::log("Letters of unknown people are left out");
}

UserRequests SocialRequestController::incomingDisplayableRequests() const {
    UserRequests letters;
    std::ranges::copy_if(incoming_, std::back_inserter(letters), [](auto& one) {
        auto kind = LetterKind::find(one.requestType);
        return kind && kind->raisesFlag && !one.isRead();
    });
    return letters;
}

UserRequests SocialRequestController::getIncomingByType(const std::string& type) const {
    UserRequests letters;
    std::ranges::copy_if(incoming_, std::back_inserter(letters),
                         [&](auto& one) { return one.requestType == type; });
    return letters;
}

bool SocialRequestController::isOnItsWay(const std::string& type, const std::string& userId) const {
    return std::ranges::any_of(outgoing_,
                               [&](auto& one) { return one.requestType == type && one.to == userId; });
}

SocialUsers SocialRequestController::filterUsersByOutgoingRequests(const std::string& type,
                                                                   const SocialUsers& users) const {
    std::set<std::string> receivers;
    for (auto& one : outgoing_)
        if (one.requestType == type) receivers.insert(one.to);
    SocialUsers others;
    std::ranges::copy_if(users, std::back_inserter(others),
                         [&](auto& user) { return !receivers.contains(user->id()); });
    return others;
}

// What needs no word of the player. Only the step that has failed is tried again.

UserRequests SocialRequestController::answersTo(const UserRequests& requests) const {
    UserRequests answers;
    // An ask_life from "7" becomes a send_life to "7". Without an answer that the server lists, or
    // without a sender, a request gives nothing, so the result can be empty.
    for (auto& request : requests) {
        auto kind = LetterKind::find(request.requestType);
        auto answer = kind ? storage_->find(kind->answer) : nullptr;
        if (!answer || request.fromId.empty()) continue;
        answers.emplace_back().requestId = answer->id;
        answers.back().to = request.fromId;
        answers.back().requestType = answer->type;
    }
    return answers;
}

Steplet SocialRequestController::processIncoming() {
    // A copy, because incoming_ can change while the steps below wait for the server.
    UserRequests letters;
    std::ranges::copy_if(incoming_, std::back_inserter(letters), [](auto& one) {
        auto kind = LetterKind::find(one.requestType);
        return one.id && kind && !kind->waits();
    });
    // Letters noted but not paid are removed once more, as the server repeats their goods. If that
    // fails, they stay noted for the next pass.
    if (auto noted = LetterGoods::noted(); !noted.empty()) { // before the game ended
        auto removed = std::make_shared<std::optional<JSONNode>>();
        co_yield remove(noted, removed);
        if (*removed) co_yield answerTaken(**removed);
    }
    auto isAnswered = std::make_shared<bool>(), isPutAway = std::make_shared<bool>();
    // Answers go first, because putAway() pays the letters as answered and thereby clears their
    // notes.
    UserRequests answers = answersTo(letters);
    if (!answers.empty()) co_yield answer(answers, isAnswered);
    if (!letters.empty()) co_yield putAway(letters, isPutAway);
}

Steplet SocialRequestController::answer(UserRequests answers, std::shared_ptr<bool> isDone) {
    // Repeats without limit, each time after 10 seconds, so putAway() starts only once the answers
    // are created.
    while (!*isDone) {
        auto created = std::make_shared<std::optional<JSONNode>>();
        co_yield create(answers, created);
        *isDone = created->has_value();
        if (!*isDone) co_yield RealSeconds{retryPause};
    }
}

// Needs letter.fromUser, which findSenders() has filled for the letters that load() puts into
// incoming_.
static void tell(const UserRequest& letter) {
    auto kind = LetterKind::find(letter.requestType);
    if (!kind || kind->arrival != LetterKind::Arrival::Told) return;
    std::string words = Text::format(Localization::get(kind->words, letter.amount), letter.amount);
    Toast::log(PlayerName::shown(letter.fromUser->name()) + " " + words, Toast::LogLevel::Debug, 5);
}

Steplet SocialRequestController::putAway(UserRequests letters, std::shared_ptr<bool> isDone) {
    while (!*isDone) {
        auto removed = std::make_shared<std::optional<JSONNode>>();
        co_yield remove(idsOf(letters), removed);
        *isDone = removed->has_value();
        if (*isDone)
            pay(**removed); // they were answered before
        else
            co_yield RealSeconds{retryPause};
    }
    for (auto& letter : letters) {
        // Only what the server named in an answer is news; ask_invite has no words and is passed
        // over.
        bool isKnown = brought_.contains(*letter.id);
        if (!isKnown || LetterKind::find(letter.requestType)->words.empty()) continue; // nobody is shown it
        letter.amount = brought_[*letter.id];
        tell(letter);
        constexpr size_t most = 10;
        // The eleventh entry pushes out the oldest, so that ten are kept.
        if (news_.size() == most) news_.erase(news_.begin());
        news_.push_back(letter);
        arrived.raise(letter);
    }
    changed.raise();
}

// Hands the news over and leaves the list empty, so the next call gives only what came since.
UserRequests SocialRequestController::takeNews() { return std::exchange(news_, {}); }

// Sending.

void SocialRequestController::sendRequest(const std::string& type, const SocialUsers& recipients,
                                          Action<bool> done, const std::string& localization) {
    // `done` gets false at once, before anything is sent: sending needs a loaded box, no other
    // sending, a receiver and a kind that the server lists.
    if (!isRequestsLoaded_ || sending_.isRunning() || recipients.empty() || !storage_->find(type))
        return done(false);
    std::string text =
        localization.empty() ? RequestTextProvider::getText(type) : Localization::get(localization);
    sending_ = startSteplet(send(type, recipients, text, std::move(done)));
}

Steplet SocialRequestController::send(std::string type, SocialUsers recipients, std::string text,
                                      Action<bool> done) {
    auto isDone = std::make_shared<bool>();
    Steplet work = startSteplet(deliver(type, recipients, text, isDone));
    co_yield waitFor(work);
    // Cleared before `done` is called, so that it can start the next sending.
    sending_ = {};
    done(*isDone);
}

// A letter only goes to those whom the message has reached.
Steplet SocialRequestController::deliver(std::string type, SocialUsers recipients, std::string text,
                                         std::shared_ptr<bool> isDone) {
    auto social = D::i<ISocialNetworkService>();
    if (!social) co_return;
    auto kind = LetterKind::find(type);
    bool isInvitation = kind && kind->purpose == LetterKind::Purpose::Invitation;
    Awaited<UserActionResults> results;
    Action<UserActionResults> listener(results);
    auto& answered = isInvitation ? social->friendsInviteComplete() : social->notificationSent();
    // Added before the call, as the answer may come while the call still runs.
    answered.add(listener);
    try {
        isInvitation ? social->inviteFriends(recipients, text) : social->sendNotification(recipients, text);
    } catch (const ConcurrentCallException&) {
        results({});
    }
    double end = Time::unscaled() + patience;
    while (!results.hasCome() && Time::unscaled() < end) co_yield nullptr;
    // Otherwise the listener would also hear the answers to later calls.
    answered.remove(listener);

    UserRequests letters;
    for (auto& one : results.valueOr({}))
        if (one.result && one.user) letters.emplace_back(storage_->getByType(type), *one.user);
    if (letters.empty()) {
        DebugConsole::log("Notification failed for all specified users");
        co_return;
    }
    auto created = std::make_shared<std::optional<JSONNode>>();
    co_yield create(letters, created);
    if (!*created) {
        DebugConsole::log("Failed to create requests in ServerAPI");
        co_return;
    }
    try {
        // With the server's records in outgoing_, isOnItsWay() is true for them without a new
        // load.
        std::ranges::move(readLetters(**created, false), std::back_inserter(outgoing_));
        *isDone = true;
    } catch (const JSONError& fault) {
        DebugConsole::log(fault.what());
    }
    changed.raise();
    if (type == "ask_life" && !expecting_.isRunning()) expecting_ = startSteplet(expectAnswers());
}

// Who is awake answers within a minute.
Steplet SocialRequestController::expectAnswers() {
    // Looks after 20, 40 and 60 seconds; a load that still runs then isn't doubled.
    for (int looks = 0; looks < 3; ++looks) {
        co_yield RealSeconds{20};
        refresh();
    }
}

// Taking.

void SocialRequestController::deleteRequests(const UserRequests& requests, Action<bool> done) {
    if (accepting_.isRunning()) return done(false);
    accepting_ = startSteplet(accept(requests, std::move(done)));
}

Steplet SocialRequestController::accept(UserRequests requests, Action<bool> done) {
    auto isDone = std::make_shared<bool>();
    Steplet work = startSteplet(take(requests, isDone));
    co_yield waitFor(work);
    accepting_ = {};
    done(*isDone);
}

Steplet SocialRequestController::take(UserRequests requests, std::shared_ptr<bool> isDone) {
    auto removed = std::make_shared<std::optional<JSONNode>>();
    co_yield remove(idsOf(requests), removed);
    *isDone = removed->has_value();
    if (!*isDone) co_return;
    co_yield answerTaken(**removed);
    // create() adds nothing to outgoing_, so it takes a new load to show the answers there.
    if (!answersTo(requests).empty()) refresh(); // they are on their way now
}

// If that fails, the next look into the box tries again. The server sends nothing twice.
Steplet SocialRequestController::answerTaken(JSONNode letters) {
    // Goes by the server's records, so letters it left out get no answer. The sender check is off,
    // since remove() has put these ids into gone_ and the letters would all be dropped.
    UserRequests answers = answersTo(readLetters(letters, false));
    auto created = std::make_shared<std::optional<JSONNode>>();
    if (!answers.empty()) co_yield create(answers, created);
    // Only now are notes without goods cleared; if the answers fail, noted() returns them again.
    if (answers.empty() || *created) pay(letters);
}

// The server crosses them off. What they bring is paid with its answer, or at the next look into the box. Those that the answer
// leaves out it doesn't know any more.
Steplet SocialRequestController::remove(std::vector<int> ids, Answer removed) {
    // The note has to be on disk before the server is asked: if the game ends in between, noted()
    // finds the ids and the goods are asked for again.
    Awaited<bool> isNoted;
    LetterGoods::note(ids, isNoted);
    co_yield isNoted;
    auto api = server();
    // `removed` stays empty on each early return, which tells the caller of the failure.
    if (!*isNoted || !api || ids.empty()) co_return;
    AsyncServerRequest request(
        [&](ServerApiCallbacks callbacks) { api->removeSocialRequests(ids, std::move(callbacks)); });
    co_yield request;
    if (request.hasError() || !request.response().isArray()) co_return;
    // Goods are paid at once, while a letter that brings nothing and still needs an answer keeps
    // its note.
    pay(request.response(), false);
    gone_.insert(ids.begin(), ids.end());
    for (const JSONNode& record : request.response().childs()) {
        const JSONNode goods = record["modifications"];
        if (auto id = JSONNumbers::parse<int>(record["id"]))
            brought_[*id] = goods.count() ? goods[0]["field_delta"].asInt() : 0; // a read may add
    }
    // Runs over a copy, so that a handler of `taken` may change incoming_. Letters that the server
    // left out raise nothing.
    for (auto& letter : UserRequests(incoming_))
        if (letter.id && gone_.contains(*letter.id) && brought_.contains(*letter.id)) taken.raise(letter);
    std::erase_if(incoming_, [&](auto& letter) { return letter.id && gone_.contains(*letter.id); });
    *removed = request.response();
    changed.raise();
}

Steplet SocialRequestController::create(UserRequests requests, Answer answer) {
    JSONArray letters;
    for (auto& request : requests) letters.add(request.toJSON());
    auto api = server();
    if (!api) co_return;
    AsyncServerRequest request([&](ServerApiCallbacks callbacks) {
        api->createSocialRequests(letters.toString(), std::move(callbacks));
    });
    co_yield request;
    if (request.hasError()) co_return;
    // Two send_life and one ask_life add 2, since only kinds with Purpose::Help count.
    PlayerFigures::addHelpedFriends(int(std::ranges::count_if(requests, [](auto& one) {
        auto kind = LetterKind::find(one.requestType);
        return kind && kind->purpose == LetterKind::Purpose::Help;
    })));
    pay(request.response());
    *answer = request.response();
}

// The note of one that brings nothing goes once it is answered.
void SocialRequestController::pay(const JSONNode& records, bool isAnswered) const {
    for (const JSONNode& record : records.childs()) {
        auto id = JSONNumbers::parse<int>(record["id"]), kind = JSONNumbers::parse<int>(record["request_id"]);
        if (!id || !kind) continue;
        JSONNode goods = record["modifications"];
        // deleteModifications stands in where modifications are missing or an empty list.
        if (goods == nullptr || (goods.isArray() && !goods.count())) goods = record["deleteModifications"];
        std::string type = storage_->getTypeById(*kind);
        // send_rum loses its goods here, so LetterGoods::pay() only clears its note.
        if (type == "send_rum") goods = JSONNode();
        auto row = LetterKind::find(type);
        // An ask_life without goods has an answer, so its note stays until isAnswered is true; a
        // send_life with goods is paid either way.
        if (isAnswered || goods.count() || !row || row->answer.empty()) LetterGoods::pay(*id, goods);
    }
}

}
