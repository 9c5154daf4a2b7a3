#include "lobby/life/IslandParrot.h"

#include "core/i18n/Localization.h"
#include "core/ports/IDayTime.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/lines/IBarkConversationUI.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "lobby/objects/IsoFieldController.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(IslandParrot) {
    d.base<Scriptlet>();
    d.field("picture", &IslandParrot::picture);
    d.field("sits", &IslandParrot::sits);
    d.field("blinks", &IslandParrot::blinks);
    d.field("speaks", &IslandParrot::speaks);
    d.field("sleeps", &IslandParrot::sleeps);
    d.field("flies", &IslandParrot::flies);
    d.field("textKey", &IslandParrot::textKey);
    d.field("lines", &IslandParrot::lines);
    d.field("shortestPause", &IslandParrot::shortestPause);
    d.field("longestPause", &IslandParrot::longestPause);
}

// Nobody listens to it while something else goes on.
bool IslandParrot::isQuiet() {
    auto lobby = S::di<ILobbyCycleController>();
    constexpr float moment = 3; // seconds
    return lobby && !lobby->isSomethingHappening() && lobby->idleTime() > moment;
}

void IslandParrot::onEnable() { startSteplet(live()); }

Steplet IslandParrot::live() {
    constexpr double wink = 0.14; // seconds
    auto field = S::di<IsoFieldController>();
    if (field && field->isInitialized()) co_yield arrive(); // it wasn't here when the island opened
    double next = Time::now() + double(chance_.range(shortestPause / 3, longestPause / 3));
    while (true) {
        auto light = S::di<IDayTime>();
        if (light && !light->isDay()) {
            picture->sprite = sleeps;
            co_yield Seconds{1};
            continue;
        }
        picture->sprite = sits;
        co_yield Seconds{double(chance_.range(2.f, 5.f))};
        if (Time::now() > next && isQuiet()) {
            co_yield speak();
            next = Time::now() + double(chance_.range(shortestPause, longestPause));
            continue;
        }
        picture->sprite = blinks;
        co_yield Seconds{wink};
    }
}

// From the upper right, where the sea is.
Steplet IslandParrot::arrive() {
    constexpr double time = 1.6, beat = 0.09; // seconds
    auto bird = picture->node();
    Vec3 place = bird->localPosition();
    bird->setLocalPosition(place + Vec3(5, 3.4f, 0));
    Tween::moveLocal(bird, place, time).ease(Ease::OutSine);
    for (int i = 0; i * beat < time; ++i) {
        picture->sprite = flies[size_t(i) % flies.size()];
        co_yield Seconds{beat};
    }
}

Steplet IslandParrot::speak() {
    auto bubbles = S::di<IBarkConversationUI>();
    if (!bubbles || lines < 1) co_return;
    int line = chance_.range(1, lines + 1);
    if (line == lastLine_) line = line % lines + 1;
    lastLine_ = line;
    said_ = std::make_shared<Subtitle>();
    said_->speakerInfo = std::make_shared<CharacterInfo>();
    said_->speakerInfo->nameInDatabase = "parrot";
    said_->speakerInfo->id = -1;
    said_->formattedText.text = Localization::get(textKey + Text::toText(line));
    bubbles->showSubtitle(said_, {this, &IslandParrot::hush});
    AudioManager::instance()->soundController().play("parrot");
    constexpr double talking = 1.4, syllable = 0.12; // seconds
    for (double spoken = 0; spoken < talking; spoken += syllable) {
        picture->sprite = picture->sprite == speaks ? sits : speaks;
        co_yield Seconds{syllable};
    }
    picture->sprite = sits;
    while (said_) co_yield nullptr;
}

void IslandParrot::hush() {
    auto bubbles = S::di<IBarkConversationUI>();
    if (said_ && bubbles) bubbles->hideSubtitle(said_);
    said_ = nullptr;
}

}
