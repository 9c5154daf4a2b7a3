/*
 * Draws the chests along a progress bar from the targets of the tournament. show() rebuilds the
 * whole picture and can be called again after each change; open() plays the opening of a single
 * chest and leaves it looking as the next show() will draw it.
 */
#include "live/tournaments/windows/TournamentChests.h"

#include "engine/ui/UiRect.h"
#include "ui/sound/AudioManager.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(TournamentChests) {
    d.base<Scriptlet>();
    d.field("bar", &TournamentChests::bar);
    d.field("progressText", &TournamentChests::progressText);
    d.field("chests", &TournamentChests::chests);
}

void TournamentChests::show(const TournamentControllerWithSubTargets& tournament) {
    auto& targets = tournament.subTargets();
    // At least 1, because the marks are divided by it.
    int amount = int(targets.teamTargetsAwardSettings().size()),
        last = std::max(1, targets.getSubTargetScores(amount - 1));
    for (int i = 0; i < int(chests.size()); ++i) {
        auto& chest = chests[size_t(i)];
        chest->setActive(i < amount);
        if (i >= amount) continue;
        int scores = targets.getSubTargetScores(i);
        auto rect = chest->get<UiRect>();
        // The mark is the share of the last target: chests at 100, 300 and 600 points lie at 0.17,
        // 0.5 and 1 of the width.
        rect->setAnchorMin({float(scores) / float(last), 0.5f});
        rect->setAnchorMax({float(scores) / float(last), 0.5f});
        rect->setAnchoredPosition({i == amount - 1 ? -8.f : 0.f, 3});
        bool isOpen = i < targets.currentTeamTarget();
        chest->child("Closed")->setActive(!isOpen);
        chest->child("Open")->setActive(isOpen);
        chest->child("Amount")->get<Label>()->text = NumberText::of(scores);
        chest->child("Amount")->setActive(!isOpen);
        if (i == targets.currentTeamTarget()) // the next one hops now and then
            Tween::moveLocalY(chest->child("Closed"), 10, 0.2)
                .ease(Ease::OutQuad)
                .pingPong(1)
                .delay(1.5)
                .realTime();
    }
    progressText->text = targets.teamTargetsProgressText();
    // With the same targets this is (100 + 300) / 2 / 600, a third of the width.
    float gap = float(targets.getSubTargetScores(0) + targets.getSubTargetScores(1)) / 2 / float(last);
    progressText->node()->get<UiRect>()->setAnchorMin({gap, 0.5f}); // between the first two
    progressText->node()->get<UiRect>()->setAnchorMax({gap, 0.5f});
    float now = targets.getTeamTargetsProgress();
    // The bar starts at the previous step, but not beyond the present progress, so it doesn't run
    // backwards.
    bar->animate(std::min(now, targets.getPrevStepProgress()), now);
}

void TournamentChests::open(int number) {
    if (number >= int(chests.size())) return;
    auto& chest = chests[size_t(number)];
    chest->child("Closed")->setActive(false);
    chest->child("Amount")->setActive(false);
    chest->child("Open")->setActive(true);
    Tween::scale(chest, 1, 0.4).from(1.4f).ease(Ease::OutBack).realTime();
    AudioManager::instance()->soundController().play("packOpens");
}

}
