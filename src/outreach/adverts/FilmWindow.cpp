/*
 * Plays a film from a blueprint for ten seconds of real time and reports its end through two
 * events. play builds the window, onStart notes the time and starts run, and run opens the
 * curtain, plays the clip and closes it all. Meanwhile the names Captain, Ilka and Sound let the
 * clip make figures talk, and onFrame draws the time left. close may come from run or from the
 * back button, among others.
 */
#include "outreach/adverts/FilmWindow.h"

#include "core/i18n/Localization.h"
#include "dialogue/barks/AbstractBarkBlob.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "ui/popups/BackButtonReceiver.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(FilmWindow) {
    d.base<Scriptlet>();
    d.field("curtain", &FilmWindow::curtain);
    d.field("captain", &FilmWindow::captain);
    d.field("ilka", &FilmWindow::ilka);
    d.field("film", &FilmWindow::film);
    d.field("bubble", &FilmWindow::bubble);
    d.field("paper", &FilmWindow::paper);
    d.field("words", &FilmWindow::words);
    d.field("noReward", &FilmWindow::noReward);
    d.field("noRewardText", &FilmWindow::noRewardText);
    d.field("timeLeft", &FilmWindow::timeLeft);
    d.field("secondsLeft", &FilmWindow::secondsLeft);
    d.call("Captain", &FilmWindow::onCaptain);
    d.call("Ilka", &FilmWindow::onIlka);
    d.call("Sound", &FilmWindow::onSound);
    d.call("Close", &FilmWindow::close);
}

static constexpr double length = 10; // seconds

Ref<FilmWindow> FilmWindow::play(const std::string& name, bool isRewarded) {
    auto blueprint = Assets::load<SceneNode>(pathOf(name));
    if (!blueprint) return {};
    auto window = instantiate(blueprint)->get<FilmWindow>();
    window->noReward->setActive(isRewarded);
    return window;
}

void FilmWindow::onStart() {
    if (auto back = node()->get<BackButtonReceiver>()) back->setup({this, &FilmWindow::close});
    constexpr float besideText = 70;
    auto sign = noReward->get<UiRect>();
    sign->setSizeDelta({noRewardText->textSize().x + besideText, sign->sizeDelta().y});
    start_ = Time::real();
    startSteplet(run());
}

Steplet FilmWindow::run() {
    auto& sounds = AudioManager::instance()->soundController();
    sounds.play("curtainOpen");
    curtain->play("opens");
    film->play();
    co_yield RealSeconds{length};
    onSilence();
    noReward->setActive(false);
    sounds.play("curtainClose");
    curtain->play("closes");
    // Raised before the curtain closes, so a window closed during that last clip still counts as
    // seen to the end.
    ended.raise();
    co_yield RealSeconds{curtain->clip("closes")->length};
    close();
}

void FilmWindow::onFrame() {
    // Held at 0, as frames go on while the curtain closes. With 4.3 seconds left the image is
    // filled to 0.43 and the label says 5.
    double left = std::max(0., length - (Time::real() - start_));
    timeLeft->fillAmount = float(left / length);
    secondsLeft->text = std::to_string(int(std::ceil(left)));
}

void FilmWindow::close() {
    // A second call does nothing, so closed is raised once even if the player closes the window
    // and run gets here, too.
    if (!node()->isActive()) return;
    node()->setActive(false);
    destroy(node());
    closed.raise();
}

void FilmWindow::onSound(const std::string& name) { AudioManager::instance()->soundController().play(name); }

void FilmWindow::onSilence() {
    bubble->setActive(false);
    for (auto& figure : {captain, ilka}) figure->play("listens");
}

// In as few rows as there is room for, all of about one length; rather with smaller letters than with one more row.
static void setRows(Label& label, const std::string& text) {
    constexpr float widest = 430, largest = 34, smallest = 28;
    int letters = int(Text::letters(text).size());
    for (int rows = 1; rows <= 3; ++rows)
        for (label.size = largest; label.size >= smallest; label.size -= 2) {
            // 60 letters in 2 rows try 30 letters a row first, then 31 and so on, until the words
            // fit into 2 rows. That keeps the rows about even.
            for (int longest = letters / rows; longest <= letters + 1; ++longest) {
                label.text = AbstractBarkBlob::wrap(text, longest);
                if (label.lineCount() <= rows) break;
            }
            if (label.textSize().x <= widest) return;
        }
}

// The bubble is as large as its words, and doesn't reach behind the curtains.
void FilmWindow::say(const Ref<ClipPlayer>& who, const std::string& textKey) {
    constexpr float curtainEdge = 386, tailHeight = 36;
    onSilence();
    who->play("speaks");
    setRows(*words, Localization::get(textKey));
    bool isRight = who == ilka;
    float tip = isRight ? 236 : -262;
    Vec2 size = words->textSize() + Vec2(66, 42);
    // At a width of 400 the right bubble's middle is 386 - 200 = 186 instead of 206, so its edge
    // ends at the curtain. Up to a width of 360 it stays at 206.
    float middle =
        isRight ? std::min(206.f, curtainEdge - size.x / 2) : std::max(-240.f, size.x / 2 - curtainEdge);
    paper->setSizeDelta(size);
    // The paper is placed relative to the tip of the tail: a middle of 186 and a tip of 236 give
    // -50.
    paper->setAnchoredPosition({middle - tip, tailHeight + size.y / 2});
    bubble->setLocalPosition({tip, 84, 0});
    bubble->setActive(true);
    Tween::scale(bubble, 1, 0.2).from(0.f).ease(Ease::OutBack).realTime();
}

}
