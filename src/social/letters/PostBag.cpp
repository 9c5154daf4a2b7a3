/*
 * Queues single taps and hands them to the SocialRequestController in batches, since that runs one
 * sending and one taking at a time. send() and take() append and start work() if it rests; work()
 * empties both queues, taking first. Entries stay in their queue while under way, so that a second
 * tap is recognised.
 */
#include "social/letters/PostBag.h"

#include "core/i18n/Localization.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Awaited.h"

namespace game {

DESCRIBE(PostBag) { d.base<Scriptlet>(); }

void PostBag::send(const std::string& type, const SocialUserPtr& to) {
    if (!to || isOnItsWay(type, to->id())) return;
    sent_.push_back({type, to});
    if (!work_.isRunning()) work_ = startSteplet(work());
    changed.raise();
}

void PostBag::take(const UserRequest& letter) {
    if (isTaking(letter)) return;
    taken_.push_back(letter);
    if (!work_.isRunning()) work_ = startSteplet(work());
    changed.raise();
}

bool PostBag::isOnItsWay(const std::string& type, const std::string& userId) const {
    return D::i<SocialRequestController>()->isOnItsWay(type, userId) ||
           std::ranges::any_of(sent_, [&](auto& one) { return one.type == type && one.to->id() == userId; });
}

bool PostBag::isTaking(const UserRequest& letter) const {
    return std::ranges::any_of(taken_, [&](auto& one) { return one.id == letter.id; });
}

// Taps of one moment go together.
Steplet PostBag::work() {
    co_yield nullptr;
    // Checked anew after each round, because taps may come in while a batch is under way.
    while (!sent_.empty() || !taken_.empty()) {
        if (!taken_.empty()) co_yield takeAll();
        if (!sent_.empty()) co_yield sendAll();
    }
    work_ = {};
}

Steplet PostBag::sendAll() {
    // sendRequest() would refuse with false while another sending runs.
    auto letters = D::i<SocialRequestController>();
    while (letters->isSending()) co_yield nullptr;
    std::string type = sent_.front().type;
    SocialUsers receivers;
    // One batch has one type, that of the oldest entry; the others wait for a later round.
    for (auto& one : sent_)
        if (one.type == type) receivers.push_back(one.to);
    Awaited<bool> isDone;
    letters->sendRequest(type, receivers, isDone);
    co_yield isDone;
    // Goes by receiver, so entries added meanwhile stay. A failed batch is dropped as well and not
    // repeated.
    std::erase_if(sent_,
                  [&](auto& one) { return one.type == type && std::ranges::count(receivers, one.to); });
    settle(*isDone);
}

Steplet PostBag::takeAll() {
    auto letters = D::i<SocialRequestController>();
    while (letters->isAccepting()) co_yield nullptr;
    size_t count = taken_.size();
    Awaited<bool> isDone;
    letters->deleteRequests(taken_, isDone);
    co_yield isDone;
    // New letters are added at the end, so the first `count` are those that were asked for.
    taken_.erase(taken_.begin(), taken_.begin() + ptrdiff_t(count));
    settle(*isDone);
}

void PostBag::settle(bool isDone) {
    if (!isDone) Toast::log(Localization::get("post_is_late"), Toast::LogLevel::Debug, 4);
    changed.raise();
}

}
