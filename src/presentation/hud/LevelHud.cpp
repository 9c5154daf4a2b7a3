/*
 * Keeps the panel beside the board in step with a running session. show() takes the session, makes
 * a sign for each required win condition and subscribes to the first resource and to the game
 * result. Later changes run into showAmount(), which sets the number, its caption, its colour and
 * the "done" mark together. Amounts announced by awaitMore() are held back from the number until
 * receive() hands them over. The list signs_ feeds the goal queries, the layout in fitPanel() and
 * the sounds in onGoalReached(). On a tablet the panel slides out of the way of some popups.
 */
#include "presentation/hud/LevelHud.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Layout.h"
#include "level/session/scenarios/AutoCompleting.h"
#include "presentation/hud/BonusForLengthPreview.h"
#include "presentation/looks/LevelSounds.h"
#include "ui/popups/IPopupManager.h"
#include "ui/view/UIScreenTypeManager.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

namespace {

constexpr Colour plain{0.106f, 0.353f, 0.584f}, warning{0.85f, 0.13f, 0.25f};

}

DESCRIBE(LevelHud) {
    d.base<Scriptlet>();
    d.field("levelName", &LevelHud::levelName);
    d.field("counter", &LevelHud::counter);
    d.field("done", &LevelHud::done);
    d.field("counterCaption", &LevelHud::counterCaption);
    d.field("panel", &LevelHud::panel);
    d.field("goals", &LevelHud::goals);
    d.field("sign", &LevelHud::sign);
}

void LevelHud::onCreate() { sign->node()->setActive(false); }

// After the panel's own adjuster.
void LevelHud::onStart() {
    if (auto screen = S::di<UIScreenTypeManager>())
        screen->screenTypeChangeEvent.add({this, [this](ScreenType) { fitPanel(); }});
    Localization::onLocalize.add({this, &LevelHud::localize});
    if (auto popups = D::i<IPopupManager>()) {
        listen(popups->openingPopup, {this, &LevelHud::makeRoom});
        // This may run for any closing popup: slide() returns at once if the panel was not moved
        // away.
        listen(popups->closePopupStarted, {this, [this] { slide(false); }});
    }
    fitPanel();
}

void LevelHud::show(const Ref<BaseInGameCycleController>& session) {
    session_ = session;
    onTheWay_ = 0;
    levelName->setup(*session);

    for (auto& old : signs_) destroy(old->node());
    signs_.clear();
    for (auto& goal : session->currentWinConditions()) {
        if (!goal->winConditionModel->required) continue;
        auto one = instantiate(sign->node(), goals)->get<GoalSign>();
        // onCreate() switched the template off, so its copy is switched on here.
        one->node()->setActive(true);
        one->setGoal(goal);
        one->reached.add({this, [this, one] { onGoalReached(one); }});
        signs_.push_back(one);
    }
    // The size depends on the number of signs, so this has to follow the loop.
    fitPanel();

    // Only the first resource is counted. With none, the rest of the setup is left out and
    // onFrame() stays idle.
    resource_ = session->currentInGameResources().empty() ? nullptr : session->currentInGameResources()[0];
    if (!resource_) return;
    localize();
    resource_->amountChanged.add({this, &LevelHud::onAmountChanged});
    // The result can change while the amount stays the same, and showDone() depends on both.
    session->currentGameResultChangeEventHandler.add(
        {this, [this](GameResult, GameResult) { showAmount(); }});
    showAmount();
    if (auto lines = session->node()->get<AutoCompleting>()) // what is left becomes bonuses
        lines->previewStarted.add({this, [this](const Ref<CellPosition>& position) {
                                       BonusForLengthPreview::send(counter->node()->position(), *position);
                                   }});
}

// The language may change before show() was called, hence the two null checks.
void LevelHud::localize() {
    if (session_) levelName->setup(*session_);
    if (resource_) showCaption();
}

bool LevelHud::isAbove() {
    auto screen = S::di<UIScreenTypeManager>();
    return screen && screen->currentScreenType() == ScreenType::Tablet;
}

// What the player has is counted in the same place.
void LevelHud::makeRoom(const Ref<Popup>& popup) {
    if (isAbove() && popup->node()->inChildren<TrackingResourceView>(Inactive::Include)) slide(true);
}

// By steps from wherever it is: a popup may close while the place is still being made for it.
void LevelHud::slide(bool isAway) {
    // The old state is swapped out and compared, so a repeated request does not start the movement
    // again.
    if (std::exchange(isAway_, isAway) == isAway) return;
    constexpr float height = 190;
    // way_ is the offset applied so far, and each step adds only the difference to it. If a popup
    // closes when 80 of the 190 are done, the way back runs from 80 to 0 without a jump.
    auto shift = [this](float way) {
        node()->setLocalPosition(node()->localPosition() + Vec3(0, way - std::exchange(way_, way), 0));
    };
    // The earlier tween has to stop first, or both would pull way_ towards different ends.
    sliding_.cancel();
    sliding_ = Tween::value(node(), way_, isAway ? height : 0, 0.25, {this, shift});
    sliding_.ease(Ease::InOutQuad).realTime();
}

void LevelHud::fitPanel() {
    auto grid = goals->get<LayoutGrid>();
    grid->cellSize.x = isAbove() ? 150 : 190;
    if (isAbove()) { // the goals stand in a row
        constexpr float room = 450, largest = 1.12f;
        // Two goals take 300, and 450 / 300 = 1.5 is cut to 1.12; four take 600 and shrink to
        // 0.75. Counting at least one goal avoids a division by zero.
        float row = grid->cellSize.x * float(std::max<size_t>(signs_.size(), 1));
        return goals->setLocalScale(Vec3(1, 1, 1) * std::min(largest, room / row));
    }
    float row = sign->node()->get<UiRect>()->size().y;
    panel->setSizeDelta({panel->sizeDelta().x, 290 + row * float(signs_.size())});
}

void LevelHud::onAmountChanged() {
    showAmount();
    Tween::scale(counter->node(), 1, 0.25).from(1.2f).ease(Ease::OutBack);
}

// Expects the same amount that awaitMore() announced before. With 15 in the resource and 5 on the
// way, 10 is shown; receive(5) brings it to 15.
void LevelHud::receive(int amount) {
    onTheWay_ -= amount;
    onAmountChanged();
}

void LevelHud::showAmount() {
    constexpr int leap = 4; // takes a moment
    // shown_ takes the new amount while "from" keeps the old one, which the leap below needs. The
    // amount stops at 0 if more is on the way than the resource holds.
    int amount = std::max(0, resource_->amount() - onTheWay_), from = std::exchange(shown_, amount);
    bool isLeap = from - amount >= leap;
    // Only a drop of 4 or more is counted down: 12 to 8 takes 0.4 seconds, while 12 to 9 and any
    // rise appear at once.
    counter->animateCounter(isLeap ? from : amount, amount, isLeap ? 0.4 : 0);
    showCaption();
    counter->textCounter->colour =
        amount <= (resource_->isMoves() ? fewMoves : 2 * fewMoves) ? warning : plain;
    // This asks for the real amount, not the shown one, so units still on their way keep the
    // counter in place.
    auto result = session_->currentGameResult();
    showDone(!resource_->amount() && (result == GameResult::preWin || result == GameResult::win));
}

// The text is chosen with shown_, so showAmount() updates that before it calls this.
void LevelHud::showCaption() {
    counterCaption->text = Localization::get(resource_->isMoves() ? "moves" : "seconds", shown_);
}

void LevelHud::showDone(bool isDone) {
    // Set on each call, even when the mark stays as it is; only a real change of the mark gets
    // past the next line and plays the pop.
    counter->node()->setActive(!isDone);
    if (done->isActive() == isDone) return;
    done->setActive(isDone);
    if (isDone) Tween::scale(done, 1, 0.3).from(0.3f).ease(Ease::OutBack);
}

void LevelHud::onFrame() {
    // nextBeat_ moves on only when a beat is played, so the first one comes as soon as the
    // conditions below hold, and later ones at least a second apart.
    if (!session_ || !resource_ || Time::now() < nextBeat_) return;
    int amount = resource_->amount();
    if (amount < 1 || amount > (resource_->isMoves() ? lastMoves : 2 * fewMoves)) return;
    if (!session_->isUserInterventionAwaiting() || session_->isSomethingHappening()) return;
    nextBeat_ = Time::now() + 1;
    // The parent is scaled here because onAmountChanged() scales the counter itself; the two
    // movements do not overwrite each other.
    Tween::scale(counter->node()->parent(), 1.12f, 0.16).from(1).ease(Ease::InOutSine).pingPong(1);
    if (amount == 1) LevelSounds::play("heartbeat");
}

void LevelHud::shakeCounter() {
    Vec3 home = counter->node()->localPosition();
    auto shake = [this, home](float share) {
        // Three full swings that fade out: at a share of 1/12 the offset is 9 * 11/12 = 8.25, and
        // at 1 it is 0, so the counter ends at home.
        counter->node()->setLocalPosition(home + Vec3(9 * std::sin(share * 6 * pi) * (1 - share), 0, 0));
    };
    Tween::value(counter->node(), 0, 1, 0.4, {this, shake});
}

// The last one is heard as a full chord, and the others answer.
void LevelHud::onGoalReached(const Ref<GoalSign>& sign) {
    // Asks the goals themselves, so the order in which the signs report does not matter.
    bool isLast = std::ranges::all_of(signs_, [](auto& one) { return one->goal()->checkOnWin(); });
    LevelSounds::play(isLast ? "goals_done" : "star");
    effects_.play("GoalDone", sign->tick->position());
    double delay = 0.12;
    for (auto& other : signs_)
        if (isLast && other != sign) other->flash(delay += 0.08);
}

bool LevelHud::awaitsMore() const {
    return std::ranges::any_of(signs_, [](auto& one) { return one->awaitsMore(); });
}

Ref<GoalSign> LevelHud::signOf(const WinCondition& goal) const {
    // Compares addresses, so it takes the very goal object of the session; an equal copy is not
    // found.
    auto found = std::ranges::find(signs_, &goal, [](auto& one) { return one->goal(); });
    return found == signs_.end() ? nullptr : *found;
}

Ref<GoalSign> LevelHud::signFor(const std::string& view) const {
    // Goals already met are passed over, so a later sign that accepts the same view gets its turn.
    auto found = std::ranges::find_if(
        signs_, [&](auto& one) { return !one->goal()->checkOnWin() && one->goal()->isMatchedTarget(view); });
    return found == signs_.end() ? nullptr : *found;
}

}
