/*
 * Lists the letters that wait for the player together with news that is just read, and has letters
 * taken through the post bag. show() is the centre: it runs on opening and on each change of the
 * letter box or the bag, rebuilds rows_, lets the rows of vanished letters shut and then hands the
 * new number to the list. fill(), onPressed() and onTaken() work on rows_ as show() left it. A
 * payment arrives in onTaken(), which starts the flying reward. Closing takes the letters that
 * were only to be read.
 */
#include "social/windows/LettersTab.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "social/letters/LetterGoods.h"
#include "social/letters/LetterKind.h"
#include "social/letters/PostBag.h"
#include "social/windows/PersonRow.h"

namespace game {

namespace {

// Stands in for the amount in letters that carry none.
constexpr int movesOfLetter = 3;

// The type must be one that LetterKind knows, because the result of find() is used unchecked.
// waiting() lets only such letters through.
const LetterKind& kindOf(const UserRequest& letter) { return *LetterKind::find(letter.requestType); }

bool isOnlyRead(const UserRequest& letter) {
    return kindOf(letter).arrival == LetterKind::Arrival::WaitsSeen;
}

bool asks(const UserRequest& letter) { return letter.requestType.starts_with("ask_"); }

}

DESCRIBE(LettersTab) {
    d.base<PopupTabContent>();
    d.field("list", &LettersTab::list);
    d.field("nobody", &LettersTab::nobody);
    d.field("takeAll", &LettersTab::takeAll);
    d.call("onTakeAll", &LettersTab::onTakeAll);
}

// Returns copies, so a caller may take letters while going through them. News isn't included, so
// the badge of the window doesn't count it.
UserRequests LettersTab::waiting() {
    UserRequests letters;
    if (auto box = D::i<SocialRequestController>())
        std::ranges::copy_if(box->incomingRequests(), std::back_inserter(letters), [](auto& one) {
            auto kind = LetterKind::find(one.requestType);
            return kind && kind->waits();
        });
    std::ranges::reverse(letters);
    return letters;
}

bool LettersTab::canTake(const UserRequest& letter) {
    return LetterGoods::hasRoomFor(letter.requestType) && !D::i<PostBag>()->isTaking(letter);
}

void LettersTab::onShowed() {
    auto box = D::i<SocialRequestController>();
    if (!box) return;
    if (!std::exchange(isListening_, true)) {
        // Each of these pairs of object and method has to be removed in the same form in
        // stopListening().
        box->changed.add({this, &LettersTab::show});
        box->taken.add({this, &LettersTab::onTaken});
        D::i<PostBag>()->changed.add({this, &LettersTab::show});
    }
    show();
}

// Words are read now.
void LettersTab::onClosed() {
    // Must come before the loop: take() can report a change, and show() would then replace rows_
    // while it is being walked.
    stopListening();
    for (auto& letter : rows_)
        if (isOnlyRead(letter) && letter.id) {
            letter.setRead(true);
            D::i<PostBag>()->take(letter);
        }
    news_.clear();
    rows_.clear();
}

void LettersTab::stopListening() {
    auto bag = D::i<PostBag>(); // absent at the end of the game
    // Called on closing and on destruction. The flag is cleared before the bag is looked at, so a
    // second call does nothing.
    if (!std::exchange(isListening_, false) || !bag) return;
    D::i<SocialRequestController>()->changed.remove({this, &LettersTab::show});
    D::i<SocialRequestController>()->taken.remove({this, &LettersTab::onTaken});
    bag->changed.remove({this, &LettersTab::show});
}

void LettersTab::show() {
    std::ranges::copy(D::i<SocialRequestController>()->takeNews(), std::back_inserter(news_));
    auto before = std::exchange(rows_, waiting());
    // Decided before the news is appended, so news doesn't count. Letters that ask for something
    // don't bring the button up either, though onTakeAll() answers them along with the rest.
    takeAll->setActive(
        std::ranges::any_of(rows_, [](auto& one) { return !isOnlyRead(one) && !asks(one) && canTake(one); }));
    std::ranges::copy(news_, std::back_inserter(rows_));
    nobody->setActive(rows_.empty());
    // Has to precede list->show(), as the list copies the vanished rows from what it still
    // displays, and show() refills them.
    closeRows(before);
    list->show(int(rows_.size()), {this, &LettersTab::fill});
}

// Those of letters that are gone.
void LettersTab::closeRows(const UserRequests& before) {
    int next = int(rows_.size()); // the first of those behind it that are still there
    std::vector<std::pair<int, int>> gone;
    // Going backwards, `next` is known when a gone row is met. If A, B, C, D became A, C, then D
    // is noted as (3, 2), C sets next to 1, and B is noted as (1, 1). Reversed, the list gets them
    // from the top down, the order its gaps need.
    for (int row = int(before.size()) - 1; row >= 0; --row) {
        auto place = std::ranges::find(rows_, before[size_t(row)].id, &UserRequest::id);
        if (place == rows_.end())
            gone.emplace_back(row, next);
        else
            next = int(place - rows_.begin());
    }
    std::ranges::reverse(gone);
    for (auto& [row, place] : gone) list->close(row, place);
}

void LettersTab::fill(int index, const Ref<SceneNode>& node) {
    auto row = node->get<PersonRow>();
    row->begin(index, {this, &LettersTab::onPressed});
    auto& letter = rows_[size_t(index)];
    auto& kind = kindOf(letter);
    row->showFriend(letter.fromUser);
    int amount = letter.amount ? letter.amount : movesOfLetter;
    // A letter being taken shows as read even before it is gone. One without room stays in the
    // list and can't be taken by a tap.
    bool isOver = D::i<PostBag>()->isTaking(letter), hasRoom = LetterGoods::hasRoomFor(letter.requestType);
    row->showAbout(hasRoom ? Text::format(Localization::get(kind.words, amount), amount)
                           : Localization::get("life_waits"));
    row->showEnd(isOver ? "Read" : hasRoom ? kind.end : "Waiting");
}

void LettersTab::onPressed(int index) {
    auto& letter = rows_[size_t(index)];
    if (LetterGoods::hasRoomFor(letter.requestType)) D::i<PostBag>()->take(letter);
}

// As many lives as there is room for.
void LettersTab::onTakeAll() {
    int room = LetterGoods::roomForLives();
    for (auto& letter : waiting()) {
        // Only lives that are sent use up room, since the count falls just when the type matches.
        // With room for 2 and three such letters, the tests see 2, 1 and 0, and the third letter
        // is left.
        if (isOnlyRead(letter) || (letter.requestType == "send_life" && room-- <= 0)) continue;
        D::i<PostBag>()->take(letter);
    }
}

// It has been paid in this frame.
void LettersTab::onTaken(const UserRequest& letter) {
    auto place = std::ranges::find(rows_, letter.id, &UserRequest::id);
    // The row is absent when the letter is scrolled out of sight; then nothing flies.
    auto node = place == rows_.end() ? nullptr : list->rowOf(int(place - rows_.begin()));
    if (!node) return;
    auto row = node->get<PersonRow>();
    // The row may show "Read" already, so the end with the pictures is switched on again to find
    // them and their place.
    auto end = row->showEnd(kindOf(letter).end);
    if (auto pictures = FlyingRewardAnimation::picturesIn(end); !pictures.empty()) {
        auto picture = instantiate(pictures[0]->node(), list->node()); // the row is another letter's at once
        picture->setPosition(pictures[0]->node()->position());
        FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(picture))->play();
    }
    row->showEnd("Read"); // while it closes
}

}
