/*
 * Fills a row from a quest's info and passes presses on its buttons to the window as events that
 * carry the row. The quest's state picks one of three looks: open, being built or over. While a
 * build is shown, each frame reads the site again for the countdown, the bar and the choice
 * between rushing and going there.
 */
#include "quests/questlog/QuestTemplateExtended.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/ports/IPlayButton.h"
#include "quests/commands/RectangleBlackOutCreator.h"

namespace game {

DESCRIBE(QuestTemplateExtended) {
    using T = QuestTemplateExtended;
    d.base<QuestTemplate>();
    d.field("questImage", &T::questImage);
    d.field("payableCard", &T::payableCard);
    d.field("openCard", &T::openCard);
    d.field("doneCard", &T::doneCard);
    d.field("about", &T::about);
    d.field("starsLabel", &T::starsLabel);
    d.field("open", &T::open);
    d.field("building", &T::building);
    d.field("done", &T::done);
    d.field("stars", &T::stars);
    d.field("starObject", &T::starObject);
    d.field("poorButton", &T::poorButton);
    d.field("rushButton", &T::rushButton);
    d.field("gotoButton", &T::gotoButton);
    d.field("buildBar", &T::buildBar);
    d.field("subProgressBar", &T::subProgressBar);
    d.field("time", &T::time);
    d.field("useSelfBlackOut", &T::useSelfBlackOut);
}

void QuestTemplateExtended::onCreate() {
    // The event is captured by reference, which holds because the events passed here are members
    // of this row, like the buttons' callbacks' owner.
    auto tell = [this](const Ref<Button>& button, Event<Ref<QuestTemplateExtended>>& event) {
        button->onClick.add({this, [this, &event] { event.raise(this); }});
    };
    tell(abandonButton, doItClicked);
    // Chosen at the press and not in show(): with no level to play, the press goes the same way as
    // that of the other button, and the window answers for the missing stars.
    poorButton->onClick.add(
        {this, [this] { (IPlayButton::whatComesNext().empty() ? doItClicked : playClicked).raise(this); }});
    tell(rushButton, rushClicked);
    tell(gotoButton, gotoClicked);
}

void QuestTemplateExtended::show(const CustomQuestInfo& info, bool canBePaid) {
    constexpr Colour enough(0.42f, 0.23f, 0.07f), tooFew(0.82f, 0.13f, 0.24f);
    info_ = info;
    bool isBuilding = info.questState == QuestState::BuildingInProcess,
         isOpen = info.questState == QuestState::CanBeDone;
    heading->text = info.title;
    about->text = info.about;
    questImage->sprite = info.loadPicture();
    // Just one of the three cards is active: an open quest takes the first or second by whether it
    // can be paid, a build takes the second, and other states the third.
    payableCard->setActive(isOpen && canBePaid);
    openCard->setActive(isBuilding || (isOpen && !canBePaid));
    doneCard->setActive(!isOpen && !isBuilding);
    open->setActive(isOpen);
    building->setActive(isBuilding);
    done->setActive(!isOpen && !isBuilding);
    about->node()->setActive(isOpen && !info.about.empty());
    // Reads what the line above has just set, so the order matters. True for a quest that is over,
    // or an open one without a description.
    bool isAlone = !isBuilding && !about->node()->isActive(); // then it stands in the middle
    auto place = heading->node()->get<UiRect>();
    if (isAlone) place->setAnchoredPosition({place->anchoredPosition().x, 2});
    abandonButton->node()->setActive(canBePaid);
    poorButton->node()->setActive(!canBePaid);
    std::string next = IPlayButton::whatComesNext();
    // The button needs a child named "Text" with a Label on it, as neither is checked.
    poorButton->node()->child("Text")->get<Label>()->text = next.empty() ? Localization::get("do_it") : next;
    stars->setActive(info.requiredStars > 0);
    starsLabel->text = Text::toText(info.requiredStars);
    starsLabel->colour = canBePaid ? enough : tooFew;
    // The parent is switched, so what surrounds the bar goes with it when there is no progress to
    // show.
    subProgressBar->node()->parent()->setActive(info.subQuestsProgress.has_value());
    subProgressBar->fillAmount = info.subQuestsProgress.value_or(0);
    if (!isBuilding) return;
    auto field = S::di<IsoFieldController>();
    if (field) waitTarget_ = field->getIsoFieldObjectByName(info.waitTarget).as<AbstractIsoStaticObject>();
    // Filled in at once, so the row doesn't show old values until its first frame.
    showBuild();
}

void QuestTemplateExtended::onFrame() {
    if (building->isActive()) showBuild();
}

void QuestTemplateExtended::showBuild() {
    auto* site = waitTarget_ ? waitTarget_->buildingObject() : nullptr;
    // Without a target nothing can be rushed, so the row offers to go there, with 0:00 and a full
    // bar.
    rushButton->node()->setActive(canBeRushed());
    gotoButton->node()->setActive(!canBeRushed());
    int seconds = site ? int(site->secondsLeft()) : 0;
    // 125 seconds give 2:05. Hours aren't split off, so 3700 seconds give 61:40.
    time->text = Text::format("{0}:{1:00}", seconds / 60, seconds % 60);
    // With 150 of 600 seconds left the bar stands at 1 - 0.25 = 0.75. The test of the duration
    // keeps a zero out of the division.
    buildBar->fillAmount =
        site && site->buildDuration() > 0 ? 1 - float(site->secondsLeft()) / float(site->buildDuration()) : 1;
}

void QuestTemplateExtended::applyButtonAnimation(Action<> onEnd) {
    constexpr double hop = 0.12;
    Tween::scale(node(), 1.05f, hop)
        .ease(Ease::OutQuad)
        .pingPong(1)
        .realTime()
        .onComplete({this, [this, onEnd] {
                         // The blackout is set going before onEnd, which doesn't wait for it to
                         // finish.
                         auto dark = useSelfBlackOut ? RectangleBlackOutCreator::createBlackOut() : nullptr;
                         if (dark) dark->playForward();
                         onEnd();
                     }});
}

}
